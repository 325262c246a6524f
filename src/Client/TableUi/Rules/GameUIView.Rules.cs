namespace Lumora.Client.TableUi;

/// <summary>Rule help and pattern tips on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public SceneObject? czmjBXPFanBtn;

    public void ShowRuleGuideEffect(float time, bool ignore) => NotThereYet.Tell("GameUIView.ShowRuleGuideEffect");

    public void ShowYakuBubbleAniIfNeed() => NotThereYet.Tell("GameUIView.ShowYakuBubbleAniIfNeed");

    public void UpdateCzmjFanBubble() => NotThereYet.Tell("GameUIView.UpdateCzmjFanBubble");

    public void UpdateCzmjBXPFanBubble() => NotThereYet.Tell("GameUIView.UpdateCzmjBXPFanBubble");
}
