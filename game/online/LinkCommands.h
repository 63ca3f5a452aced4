#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <string>

// Commands that lead out of the game: pages, stores, friends and leaderboards.

class OpenURLCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenURLCommand>& type);

    void HandlePressed(Button& pressed) override;

    std::string url;
};

/// Takes the press; there is no page to open.
class OpenFacebookCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenFacebookCommand>& type);
};

/// Says that the player must log in first.
class OpenTwitterCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenTwitterCommand>& type);

    void HandlePressed(Button& pressed) override;
};

class RateThisAppCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RateThisAppCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Opens the store's page for reviews, and remembers that the player was there.
class OpenAppStorePageCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenAppStorePageCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Lets players look at what they have agreed to, and change it.
class RodoCommandButton final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RodoCommandButton>& type);

    void HandlePressed(Button& pressed) override;
};

class SocialShareCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SocialShareCommand>& type);

    void HandlePressed(Button& pressed) override;
};

class ShowMoreGamesCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ShowMoreGamesCommand>& type);

    void HandlePressed(Button& pressed) override;
};

class OpenLeaderbordsCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenLeaderbordsCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// The leaderboard of what is selected to be played.
class OpenCurrentLeaderbordsCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenCurrentLeaderbordsCommand>& type);

    void HandlePressed(Button& pressed) override;
};
