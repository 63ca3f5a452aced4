#include "sdk/crosspromo/video/CrossPromoAdsBinding.h"

#include "device/Java.h"

namespace
{

device::JavaObject& Player()
{
    return device::JavaClass("com.pellor.cpads.CPVideoPlayerPlugin");
}

} // namespace

void CrossPromoAdsBinding::LoadStream(const std::string& source, int duration, int exitTime,
                                      const std::string& loop, CPVideoType /*type*/)
{
    Player().Call("LoadStream", source, std::to_string(duration), std::to_string(exitTime), loop);
}

void CrossPromoAdsBinding::ShowVideo(CPVideoType /*type*/)
{
    Player().Call("StartVideo", device::JavaClass("com.zentiq.MainActivity").shared_from_this());
}
