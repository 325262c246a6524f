using System.Collections;

namespace Lumora.Client.Login;

/// <summary>
/// The login's gate for code patches: downloads the patch that the server list names, keeps it by version, and loads it if it is
/// signed with the key of the settings. The login goes on without a patch that is refused or cannot be fetched.
/// </summary>
public sealed class UpdateManager : MonoSingleton<UpdateManager>
{
    /// <summary>An attempt that takes longer is given up.</summary>
    const float AttemptSeconds = 5;
    const int MostRetries = 5;

    /// <summary>A patch may have 32 MB.</summary>
    const int MostBytes = 32 << 20;

    Routine? updateCor,
        retryCor,
        timeoutCor;
    WebRequest? request;
    JsonObject? updateObj;

    /// <summary>The step has ended, with a patch or without one.</summary>
    bool hasFix;
    int failTimes;

    static string PublicKey => Stage.Current.Single<ClientSettings>().PatchPublicKey;

    /// <summary>The login waits for a patch.</summary>
    public bool HoldsLogin => timeoutCor != null || retryCor != null;

    /// <summary>True when the login has to wait; the server list is asked for again when the step has ended.</summary>
    public bool CheckPatch(JsonObject? obj)
    {
        ClearCor();
        updateObj = obj;
        var offer = obj.Get("data").Get("fvinfo");
        var version = offer.Text("fVersion");
        var url = offer.Text("abUrl");
        var wanted =
            !hasFix
            && IsFileName(version)
            && App.DeviceManager.GetRunningPlatform() is not (RunningPlatform.Windows or RunningPlatform.Editor);
        if (wanted && PublicKey.Length == 0)
            Log.Trace($"The server offers a code patch; without the setting {nameof(ClientSettings.PatchPublicKey)} none is loaded.");
        if (!wanted || PublicKey.Length == 0)
        {
            Report(100);
            return false;
        }
        var filePath = Path.Combine(Stage.Host.DataFolder, "UpdateCache", version);
        Log.Debug($"UpdateManager url:{url.Split('?')[0]} fullDir:{filePath}");
        var byNet = !File.Exists(filePath);
        Log.Debug(byNet ? "UpdateManager 不存在包" : "UpdateManager 存在包");
        timeoutCor = StartRoutine(CheckTimeout());
        updateCor = StartRoutine(UpdatePack(url, filePath, byNet));
        return true;
    }

    public void ClearCor()
    {
        StopRoutine(updateCor);
        StopRoutine(retryCor);
        StopRoutine(timeoutCor);
        request?.Abort();
        updateCor = null;
        retryCor = null;
        timeoutCor = null;
        request = null;
    }

    static bool IsFileName(string version) =>
        version is not ("" or "." or "..")
        && !version.Any(c => c == '\\' || char.IsControl(c))
        && version.IndexOfAny(Path.GetInvalidFileNameChars()) < 0;

    static void Report(float percent) => App.LoginManager.UpdateLoginProgress(LoginProgressType.CodePatch, percent);

    IEnumerator UpdatePack(string url, string filePath, bool byNet)
    {
        if (byNet)
            GameUtils.ShowRequstMask();
        else
        {
            url = new Uri(filePath).AbsoluteUri;
            Log.Debug($"UpdateManager 读取本地文件 {url}");
        }
        var answer = request = WebRequest.Get(url).WithLimit(MostBytes).Send();
        yield return answer;
        request = null;
        if (answer.Fault != WebFault.None)
        {
            OnUpdateError();
            yield break;
        }
        try
        {
            Take(answer.Data, filePath, byNet);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            Log.Warn($"UpdateManager 失败 {e.Message}");
        }
        GoOn();
        Log.Debug("UpdateManager 结束");
    }

    void GoOn()
    {
        failTimes = 0;
        hasFix = true;
        GameUtils.HideRequstMask();
        ClearCor();
        MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
        Report(100);
    }

    void Take(byte[] file, string filePath, bool byNet)
    {
        if (PatchFile.Verify(file, PublicKey) is not { } assembly)
        {
            if (!byNet)
                File.Delete(filePath);
            Log.Warn("UpdateManager 失败 the signature does not fit");
            return;
        }
        if (byNet)
        {
            Log.Debug($"UpdateManager 写入文件 {filePath}");
            Keep(file, filePath);
        }
        Statistic.CodePatchLoaded();
        var replaced = Stage.Single<PatchLoader>().Load(assembly);
        Report(50);
        Log.Trace($"UpdateManager 文件处理完 {Path.GetFileName(filePath)}: {replaced} replaced");
    }

    /// <summary>A patch that the disk refuses works all the same, and is downloaded again at the next start.</summary>
    static void Keep(byte[] file, string filePath)
    {
        try
        {
            WholeFile.Write(filePath, file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The code patch cannot be stored: {e.Message}");
        }
    }

    IEnumerator CheckTimeout()
    {
        yield return Wait.Seconds(AttemptSeconds);
        OnUpdateError();
    }

    void OnUpdateError()
    {
        ClearCor();
        if (failTimes >= MostRetries)
        {
            GameUtils.ToastTips("获取更新失败");
            GoOn();
            return;
        }
        failTimes++;
        retryCor = StartRoutine(Retry());
    }

    IEnumerator Retry()
    {
        yield return Wait.Seconds(failTimes); // a second longer after each failure
        CheckPatch(updateObj);
    }
}
