/*
 * Waits on the resource manager's two shared events for one tag and turns the first that matches
 * into a single answer. Load drops the previous request, subscribes and then asks; Finish
 * unsubscribes and hands over the answer; Release gives the picture back.
 */
#include "sdk/crosspromo/moregames/PictureRequest.h"

#include "sdk/config/storage/PMNewResourceManager.h"

using namespace engine;

void PictureRequest::Load(const std::string& newTag, Answer newAnswer)
{
    Release();
    tag = newTag;
    answer = std::move(newAnswer);
    PMNewResourceManager::ResourceLoadedEvent.Add(this, &PictureRequest::OnLoaded);
    PMNewResourceManager::FailToLoadResourceEvent.Add(this, &PictureRequest::OnFailed);
    pictures = &PMNewResourceManager::Instance();
    // Set before the request, because a failure reported inside LoadResource has to clear it
    // again, and setting it afterwards would claim a picture that never came.
    isHeld = true;
    pictures->LoadResource(tag, true);
}

void PictureRequest::OnLoaded(Ref<Texture> texture, const std::string& loadedTag)
{
    if (loadedTag == tag)
    {
        Finish(texture);
    }
}

void PictureRequest::OnFailed(const std::string& failedTag)
{
    if (failedTag == tag)
    {
        isHeld = false;
        Finish(nullptr);
    }
}

void PictureRequest::Finish(Ref<Texture> texture)
{
    StopWaiting();
    // Taken out of the member before the call, so the answer itself may start another Load.
    if (const Answer given = std::exchange(answer, {}))
    {
        given(texture);
    }
}

void PictureRequest::StopWaiting()
{
    PMNewResourceManager::ResourceLoadedEvent.Remove(this, &PictureRequest::OnLoaded);
    PMNewResourceManager::FailToLoadResourceEvent.Remove(this, &PictureRequest::OnFailed);
}

void PictureRequest::Release()
{
    StopWaiting();
    answer = {};
    if (std::exchange(isHeld, false) && pictures != nullptr)
    {
        pictures->ReleaseResource(tag);
    }
}
