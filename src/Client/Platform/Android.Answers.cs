/*
 * Routes each message that the host sends on its own to the manager, window or view that handles
 * it. ReceiveJava parses the JSON, reads type and param, and picks one case by type; nothing goes
 * back to the host. Commands that the game itself starts take the other way, through SendToJava,
 * which returns the host's reply from the same call.
 */
namespace Lumora.Client.Platform;

/// <summary>Asynchronous messages from the host: the end of a video, a payment, a picked picture, a recorded voice.</summary>
public static partial class Android
{
    public static void ReceiveJava(string result)
    {
        var answer = Json.Parse(result);
        var (type, param) = (answer.Text("type"), answer.Text("param"));
        Log.Debug($"host answers {type}: {param.Length}");
        // A type without a case ends here, having only been logged.
        switch (type)
        {
            case ReceiveType.PlayVideoAdSuccess:
                App.AdManager.OnVideoSeen();
                break;
            case ReceiveType.PlayVideoAdFail:
                App.AdManager.OnVideoFailed();
                break;
            case ReceiveType.SHAREURL_QUERY:
                PlatformUtils.SetLaunchLink(param);
                break;
            case ReceiveType.OPEN_UPDATE_WINDOW:
                AndroidVersionManager.checkoutUpdate();
                break;
            case ReceiveType.PAY_SUCCESS:
                OnPaid(param);
                break;
            case ReceiveType.AvatarPath:
                Log.Debug($"收到头像路径：{param}");
                // GetWindow may give null, and then the path is dropped.
                App.WindowManager.GetWindow<SelectAvatarWindow>(WindowConst.SelectAvatarWindow)?.ChangeAvatar(param);
                break;
            case ReceiveType.OnVoiceBase64:
                // The recording itself stays out of the log.
                Log.Debug($"收到语音Base64：{param.Length}");
                App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.voice.OnVoiceBase64(param);
                break;
            case ReceiveType.REQUEST_LOCATION_PERMISSION_CALLBACK:
                // Only the exact text 1 passes true; an empty param or any other text passes
                // false.
                GameUtils.AnswerAuthLocation(param == "1");
                break;
            case ReceiveType.RESUME_MUSIC:
                App.AudioManager.ResumeMusic();
                break;
            case ReceiveType.LEBIAN_UPDATE:
                Statistic.CodePatchFromHost();
                break;
        }
    }
}
