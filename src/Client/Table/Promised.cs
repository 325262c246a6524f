// What the table's logic and view call on its effects. Each class leaves this file when it is built, with these names:
// the compiler holds the two together. All is asked of the view at each call, and skipped where there is none.

namespace Lumora.Client.Table;

/// <summary>The exchange of three tiles.</summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    public virtual void Reset() { }
    public virtual void ShowCardByDir(Direction dir) { }
    public virtual void Play(int type, Action func, bool mustPlay) => func();
}

/// <summary>A scoring pattern to play at a seat, or in the middle at none.</summary>
public sealed record FanData(YakuType type, Direction flag) { public Direction flag { get; set; } = flag; }

public class GameAniView : BaseBehaviour
{
    public virtual void Clear() { }
    public virtual void InitSpine() { }
    public virtual void PlayActionTip(Direction flag, ActionType type, float delayTime, float scale, Action? complete = null) => complete?.Invoke();
    public virtual void PlayKaKongAction(Direction flag, ActionType type) => NotThereYet.Tell("GameAniView.PlayKaKongAction");
    public virtual void PlayGameSpine(string type) => NotThereYet.Tell("GameAniView.PlayGameSpine");
    public virtual void PlayGameTip(Direction flag, GameTipType type) => NotThereYet.Tell("GameAniView.PlayGameTip");

    /// <summary>The change floats up from the seat.</summary>
    public virtual void PlayTipScore2(Direction flag, long score, int state) => NotThereYet.Tell("GameAniView.PlayTipScore2");

    /// <summary>The look of a pattern's animation; empty when it has none.</summary>
    public virtual string GetFanSkinName(YakuType type, Direction direction) => "";

    /// <summary>The picture of one pattern at the end of a round.</summary>
    public virtual void PlayEndTip(YakuType type, bool isDouble) { }

    public virtual void StartShowEffectCamera() => NotThereYet.Tell("GameAniView.StartShowEffectCamera");
    public virtual void PlayGuoHuSpine(int num) => NotThereYet.Tell("GameAniView.PlayGuoHuSpine");
    public virtual void PlayEndTipSpine(List<FanData> list, Action? complete = null) => complete?.Invoke();
}

/// <summary>Plays pictures one after another.</summary>
public sealed class FrameAnimation : BaseBehaviour
{
    public Image? showImage;
    public string[] spriteList = [];
    public float rateTime = 0.05f;
    float time;

    protected override void OnFrame()
    {
        if (spriteList.Length == 0 || showImage == null) return;
        time += Stage.Clock.DeltaTime;
        showImage.Sprite = spriteList[(int)(time / rateTime) % spriteList.Length];
    }
}

public sealed class DragonManager : MonoSingleton<DragonManager>
{
    public ArmatureComponent? CreateAnimationObject(string skeJsonPath, string texJsonPath, SceneObject gameObj, bool isUGUI, bool isByAb)
    {
        NotThereYet.Tell("DragonManager.CreateAnimationObject");
        return null;
    }
}

public sealed class ArmatureComponent : BaseBehaviour;
