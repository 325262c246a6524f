namespace Lumora.Client.Platform;

/// <summary>Sharing, voice and vibration, all through the host.</summary>
public sealed class WeChatController : Singleton<WeChatController>
{
    const int TextShare = 1,
        PictureShare = 2,
        PageShare = 3,
        CardShare = 4;

    public string APP_ID { get; set; } = "";

    public void Init(string APPID) => APP_ID = APPID;

    /// <summary>The desktop's host stands in for the messenger.</summary>
    public bool IsWeChatAppInstalled() => true;

    // ---- sharing ----

    /// <param name="scene">Not used: the messenger asks the player with whom he shares.</param>
    /// <param name="url">The page.</param>
    /// <param name="title">Of the link.</param>
    /// <param name="description">Below the title.</param>
    public void ShareWebpageToWX(int scene, string url, string title, string description) =>
        Share(PageShare, title, description, Stage.Current.Single<ClientSettings>().ShareDomain + "/web/dev/share/shareThumbImg.png", url);

    /// <summary>Shares a card that leads into the mini program; <paramref name="imageUrl"/> is not used, since the picture goes with it.</summary>
    public void ShareMiniToWX(
        string url,
        string strData,
        string query,
        string title,
        string description,
        string id,
        string imageUrl,
        string version
    )
    {
        if (HasHost && WritePicture(strData) is { } picture)
            Share(CardShare, title, description, picture, url, ("path", query), ("version", version), ("gid", id));
    }

    public void ShareTxtToWX(string text) => Share(TextShare, "", text, "", "");

    public void ShareImageToWX(string base64)
    {
        if (HasHost && WritePicture(base64) is { } picture)
            Share(PictureShare, "", "", picture, "");
    }

    public void LaunchMiniGame(string appid, string path, int type) =>
        Send(
            AndroidType.LaunchMiniGame,
            new JsonObject
            {
                ["appid"] = appid,
                ["path"] = path,
                ["type"] = type.ToString(),
            }
        );

    /// <summary>An iPhone has no host to take these commands.</summary>
    static bool HasHost => App.DeviceManager.GetRunningPlatform() != RunningPlatform.Ios;

    static void Send(string command, JsonNode? param = null)
    {
        if (HasHost)
            Android.SendToJava(command, param);
        else
            Log.Debug($"{command} is not available on iOS");
    }

    static void Share(int type, string title, string text, string picture, string page, params (string Key, string Value)[] more)
    {
        var share = new JsonObject
        {
            ["shareType"] = type,
            ["title"] = title,
            ["text"] = text,
            ["imagePath"] = picture,
            ["sharePath"] = page,
            ["shareFlag"] = 1,
        };
        foreach (var (key, value) in more)
            share[key] = value;
        Send(AndroidType.ShareWeixin, share);
    }

    /// <summary>Writes a picture to a file for sharing; null when it is invalid or cannot be written.</summary>
    static string? WritePicture(string base64)
    {
        var file = $"{Stage.Current.Host.DataFolder}/share{GameUtils.GetTimestamp() / 1000}.jpg";
        try
        {
            File.WriteAllBytes(file, Convert.FromBase64String(base64));
            return file;
        }
        catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The picture to share cannot be written: {e.Message}");
            return null;
        }
    }

    // ---- vibration and voice ----

    /// <param name="type">0 short, 1 longer, 2 longest.</param>
    public void PhoneVibrate(int type)
    {
        string[] milliseconds = ["15", "20", "25"];
        if (type >= 0 && type < milliseconds.Length)
            Send(AndroidType.vibrate, milliseconds[type]);
    }

    public void StartRecord() => Send(AndroidType.START_RECORD_VOICE);

    public void StopRecord() => Send(AndroidType.END_RECORD_VOICE);

    public void PlayRecord(string base64) => Send(AndroidType.PLAY_BINARY_VOICE, base64);

    // The iPhone's entry points; this build has no plugin behind them.
    public void Login() { }

    public void SelectAvatar() { }

    public void OpenNoticeSetting() { }

    public void CheckIOSLocation() { }

    public void OpentLocation() { }
}
