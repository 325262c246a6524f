/*
 * Combines the login steps into one percentage and shows it, with changing tips, on the loading
 * screen. UpdateLoginProgress and UpdateDownPress compute a target and pass it to Raise, which
 * only lets nowLoginPercent grow. The OnUpdateProgress routine moves nowShowPercent towards that
 * target tick by tick and ends at 100. ClearState stops the routine and sets both values to 0,
 * which a new attempt needs.
 */
using System.Collections;
using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>The login's weighted progress and tips. The bar never moves back.</summary>
public sealed partial class LoginManager
{
    /// <summary>Every so many seconds the bar moves, by so many percent at most.</summary>
    const float Tick = 0.03f,
        Stride = 3;

    /// <summary>How long each tip stays.</summary>
    const float TipSeconds = 2;

    static readonly string[] desArray =
    [
        "欢迎来到翠岭广东麻将...",
        "游戏里面有血流麻将和血战到底哦...",
        "好牌本天成，妙手偶得之",
        "何以解忧，唯有麻将",
        "要想有个好手气，修身养性要努力",
        "搓牌本是求乐趣，别因手气发脾气",
        "山穷水尽疑不胡，柳暗花明又自摸",
        "牌从门前过，不如摸一个",
        "有风先打东，打东不落空",
        "生张点炮易，熟张也要防",
    ];

    /// <summary>
    /// The weights add up to 41, so a finished Login step is worth 2 / 41, about 4.9 percent.
    /// UpdateDownPress relies on the order: whatever stands before AssetBundle counts as done.
    /// </summary>
    readonly List<LoginProgressInfo> loginProgressList =
    [
        new(LoginProgressType.GetServer, 2),
        new(LoginProgressType.UpdateToAppStore, 1),
        new(LoginProgressType.CodePatch, 3),
        new(LoginProgressType.AssetBundle, 10),
        new(LoginProgressType.PreloadAssetBundle, 15),
        new(LoginProgressType.CheckAccount, 2),
        new(LoginProgressType.Login, 2),
        new(LoginProgressType.GetConfig, 1),
        new(LoginProgressType.ConnectSocket, 2),
        new(LoginProgressType.GateLogin, 2),
        new(LoginProgressType.PlayerInfo, 1),
    ];

    float nowLoginPercent,
        nowShowPercent,
        time;
    int desIndex = -1;
    bool isDownload;
    Routine? updateProgressCor;

    public void InitLoginProgress()
    {
        // The index must be valid before the routine starts, because its first tick may already
        // read desArray.
        if (desIndex < 0)
            desIndex = Stage.Current.Random.Next(desArray.Length);
        // Keeps a single routine running. The field stays set after the routine has ended, until
        // ClearState empties it.
        updateProgressCor ??= StartRoutine(OnUpdateProgress());
    }

    /// <param name="progressType">The step.</param>
    /// <param name="percent">How far it is, to 100.</param>
    public void UpdateLoginProgress(LoginProgressType progressType, float percent)
    {
        InitLoginProgress();
        foreach (var step in loginProgressList)
            if (step.progressType == progressType)
                step.percent = percent / 100;
        Raise(loginProgressList.Sum(step => step.count * step.percent));
    }

    /// <summary>Download progress: megabytes received, megabytes in total, and the fraction from 0 to 1.</summary>
    public void UpdateDownPress(float downloaded, float total, float downloadProgress)
    {
        if (View is { } view)
        {
            view.OnUpdateProgress(Number(nowShowPercent));
            view.UpdateDes("正在更新资源", $"{Number(downloaded)}MB/{Number(total)}MB");
        }
        // Half a download gives 2 + 1 + 3 + 10 * 0.5 = 11 of 41, about 26.8 percent.
        Raise(
            loginProgressList.TakeWhile(step => step.progressType != LoginProgressType.AssetBundle).Sum(step => step.count)
                + loginProgressList.First(step => step.progressType == LoginProgressType.AssetBundle).count * downloadProgress
        );
        // While this is true the routine leaves the text alone, so the megabytes are not replaced
        // by a tip.
        isDownload = downloadProgress < 1;
    }

    /// <summary>
    /// Outside a download a running routine replaces this text at its next tick.
    /// </summary>
    public void UpdateLodingDes(string text) => View?.UpdateDes(text, "");

    public void ClearState()
    {
        nowLoginPercent = 0;
        nowShowPercent = 0;
        foreach (var step in loginProgressList)
            step.percent = 0;
        updateProgressCor?.Stop();
        updateProgressCor = null;
    }

    void Raise(float reached) => nowLoginPercent = Math.Max(nowLoginPercent, reached / loginProgressList.Sum(step => step.count) * 100);

    IEnumerator OnUpdateProgress()
    {
        while (true)
        {
            time += Tick;
            // With a target of 60 the bar needs 20 ticks from 0; a target of 100 is shown at once.
            nowShowPercent = nowLoginPercent >= 100 ? 100 : Math.Min(nowLoginPercent, nowShowPercent + Stride);
            if (time >= TipSeconds)
            {
                time = 0;
                desIndex = Stage.Current.Random.Next(desArray.Length);
            }
            if (View is { } view)
            {
                view.OnUpdateProgress(Number(nowShowPercent));
                if (!isDownload)
                    view.UpdateDes(desArray[desIndex], nowShowPercent.ToString("0.#", CultureInfo.InvariantCulture) + "%");
            }
            if (nowShowPercent >= 100)
                yield break;
            yield return GetWaitForSeconds(Tick);
        }
    }

    /// <summary>
    /// The invariant culture keeps a decimal point under any system language.
    /// </summary>
    static string Number(float value) => value.ToString(CultureInfo.InvariantCulture);
}
