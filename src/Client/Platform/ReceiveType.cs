/*
 * Gives each host message a string constant whose text equals its identifier, letter case
 * included; being constants, they can serve as case labels when a message type is compared.
 */
namespace Lumora.Client.Platform;

/// <summary>The messages that the host sends asynchronously.</summary>
public static class ReceiveType
{
    public const string PlayVideoAdSuccess = "PlayVideoAdSuccess",
        PlayVideoAdFail = "PlayVideoAdFail",
        SHAREURL_QUERY = "SHAREURL_QUERY",
        OPEN_UPDATE_WINDOW = "OPEN_UPDATE_WINDOW",
        PAY_SUCCESS = "PAY_SUCCESS",
        AvatarPath = "AvatarPath",
        OnVoiceBase64 = "OnVoiceBase64",
        REQUEST_LOCATION_PERMISSION_CALLBACK = "REQUEST_LOCATION_PERMISSION_CALLBACK",
        RESUME_MUSIC = "RESUME_MUSIC",
        LEBIAN_UPDATE = "LEBIAN_UPDATE";
}
