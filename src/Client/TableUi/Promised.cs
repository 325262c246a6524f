// What the table's logic and other features call on the overlay of the table. Each class leaves this file when it is built, with these
// names: the compiler holds the two together. All is asked of the view at each call, and skipped where there is none.
namespace Lumora.Client.TableUi;

// The overlay stands in assets/ui/table/table-overlay.xml, which the table's scene lays on the sheet below all windows. GameView finds its
// panels there by class.

/// <summary>Location, talk, awards, tips and the longer match: what the overlay is still to show.</summary>
public partial class GameUIView
{
    public SceneObject? czmjBXPFanBtn;

    /// <summary>The local player's hand lies open.</summary>
    public SceneObject MingPaiIcon = null!;

    // ---- location ----
    public void HideGPS() => Ask();

    public void CheckGPS(bool myJoin) => Ask();

    public void PopGpsTest() => Ask();

    public void ShowGPSUseTip(bool success) => Ask();

    // ---- talk ----
    public void OnVoiceBase64(string clip) => Ask();

    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) => Ask();

    public void ShowInput(long uid, string text, int bubbleId) => Ask();

    public void PlayVoice(byte[] bytes) => Ask();

    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) => Ask();

    public void HideVoiceChat(Direction direction) => Ask();

    // ---- tips ----
    public void ShowRuleGuideEffect(float time, bool ignore) => Ask();

    public void ShowYakuBubbleAniIfNeed() => Ask();

    public void UpdateCzmjFanBubble() => Ask();

    public void UpdateCzmjBXPFanBubble() => Ask();

    public void ShowCarnivalTaskTips() => Ask();

    public void ShowGoldAwardTips(string text, long amount) => Ask();

    // ---- a longer match ----
    void ShowExtendRoundBtn() => Ask();

    public void HideExtendRoundBtn() { }

    public void HideExtendRoundPop() { }

    /// <param name="milliseconds">Left to answer.</param>
    public void StartExtendRoundCd(int milliseconds) => Ask();

    public void ShowExtendSucc() => Ask();

    public void HideExtendRoundCd() { }

    static void Ask([System.Runtime.CompilerServices.CallerMemberName] string operation = "") =>
        NotThereYet.Tell($"GameUIView.{operation}");
}

public abstract class GPSMapWindow : BaseWindow
{
    public abstract void UpdateView();
}

public abstract class GPSMapNewWindow : BaseWindow
{
    public abstract void UpdateView(bool flag);
    public abstract void PlayAni();

    public virtual void AuthBack(bool allowed) { }
}

/// <summary>The task of a coin match.</summary>
public class MatchTask : BaseBehaviour
{
    public virtual void ShowClose() { }

    /// <summary>It may open by itself now.</summary>
    public static bool IsCanShowPop
    {
        get => Stage.Current.Single<Allowed>().Pop;
        set => Stage.Current.Single<Allowed>().Pop = value;
    }

    sealed class Allowed
    {
        public bool Pop;
    }
}

/// <summary>The patterns of the unlimited games, as the server's configuration describes them.</summary>
public sealed class FanDesMgr : Singleton<FanDesMgr>
{
    const int Last = 9999;

    public void InitFanDes() => NotThereYet.Tell("FanDesMgr.InitFanDes");

    public string GetFanDesById(int fanId) => "";

    /// <summary>What it is worth in the room's game; 0 for none.</summary>
    public int GetFanMultiById(int fanId) => 0;

    /// <summary>The lowest plays first.</summary>
    public int GetFanPlayPriorityById(int fanId) => Last;

    public int GetFengdingPriority() => Last;
}

public sealed class ProtectMgr : Singleton<ProtectMgr>
{
    public int RoundCardNum;

    public void Clear() { }

    /// <summary>The location check is sold by the round.</summary>
    public bool IsRoundCard() => false;

    public void GetRoundCardNum(Action<int> callback) => callback(RoundCardNum);
}

public enum ChatType
{
    None,
    ChatTypeText,
    ChatTypeEmotion,
    ChatTypeInteractionEmotion,
    ChatTypeInput,
    ChatTypePrayEmotion,
}

/// <summary>What a level asks for.</summary>
public class GameTargetBoard : BaseBehaviour
{
    public virtual void UpdateContent(object? condition) { }
}
