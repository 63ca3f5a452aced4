#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Label;

/// Remarks in groups, from the best to the worst; one of a group is picked by chance.
class ConditionalText : public engine::Component
{
public:
    using Group = std::vector<std::string>;

    static void Describe(engine::TypeBuilder<ConditionalText>&) {}

    virtual const std::vector<Group>& Texts() const = 0;
    std::string GetText(float value) const;
    static std::string GetRandomText(const Group& texts);

protected:
    /// The group for a value.
    virtual std::size_t ConditionSelector(float input) const = 0;
};

/// Remarks on the time, compared with that for three stars.
class TimeComments final : public ConditionalText
{
public:
    static void Describe(engine::TypeBuilder<TimeComments>& type);

    const std::vector<Group>& Texts() const override;

private:
    std::size_t ConditionSelector(float time) const override;
};

/// Remarks on points and stars.
class TotalComments final : public ConditionalText
{
public:
    static void Describe(engine::TypeBuilder<TotalComments>& type);

    using ConditionalText::GetText;
    std::string GetText(float value, int starCount) const;
    const std::vector<Group>& Texts() const override;

private:
    std::size_t ConditionSelector(float) const override { return 6; }
    static std::size_t ConditionSelector(float pointsTotal, int starCount);
};

/// Writes a remark on the time when a level has ended in which that counts.
class SetTimeComment final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetTimeComment>& type);

    void OnFirstFrame() override;

    engine::Ref<Label> label; ///< its object's own unless it is set

private:
    void HandleGameFinished();
};

/// Writes a remark on the points when the level has ended.
class SetTotalComment final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetTotalComment>& type);

    void OnFirstFrame() override;

    engine::Ref<Label> label; ///< its object's own unless it is set

private:
    void HandleGameFinished();
};
