using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Lets the player choose the suit to give up. The one with the fewest tiles is highlighted as advice.</summary>
public sealed class ScmjMissCardTypeWindow : BaseWindow
{
    const float Height = 272,
        AdviceDelay = 0.5f;

    static readonly string[] clips = ["wan", "tong", "tiao"];

    public Transform group = null!;

    /// <summary>Characters, dots, bamboo.</summary>
    public Figure[] suits = null!;

    /// <summary>World position of the chosen suit, where its flight to the seat starts.</summary>
    public static Vector3 grapPos
    {
        get => Stage.Current.Single<Pressed>().Place;
        set => Stage.Current.Single<Pressed>().Place = value;
    }

    sealed class Pressed
    {
        public Vector3 Place;
    }

    public override void InitUI()
    {
        base.InitUI();
        this.WhenResized(FitScreen);
    }

    void FitScreen() =>
        group.AnchoredPosition = new(0, Height + (App.DeviceManager.GetIsLongDevice() ? BaseHandView.ExtraHeightForLongDevice : 0));

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClearSequences();
        FitScreen();
        for (var i = 0; i < suits.Length; i++)
            suits[i].Play($"tanchu-{clips[i]}");
        AddSequence(Stage.Tweens.Sequence().AppendInterval(AdviceDelay).AppendCallback(AddEffect));
    }

    /// <summary>The back key leaves it: the suit is still to be chosen.</summary>
    protected internal override bool PressClose() => true;

    public override void CloseAction(Action done) => FadeAway(done);

    void AddEffect()
    {
        if (Model?.handCardMap?.GetValueOrDefault(GameContext.Uid) is not { } hand)
            return;
        var suit = Enumerable.Range(1, suits.Length).MinBy(suit => hand.HandCardMap.Values.Count(tile => tile.Type == suit));
        suits[suit - 1].Play($"chixu-{clips[suit - 1]}", loop: true);
    }

    Figure? GetGrp(int type) => suits.ElementAtOrDefault(type - 1);

    /// <summary>Runs on pointer down, not on release: the other players are waiting.</summary>
    void OnClick(int suit)
    {
        if (GetGrp(suit) == null || IsClosing)
            return;
        MahjongSocketCmd.SetMyShortCard(suit);
        Leave(suit);
    }

    /// <summary>Closes the window. The chosen suit flies from here to the player's seat.</summary>
    public void Leave(int suit)
    {
        if (GetGrp(suit) is { } chosen)
            grapPos = chosen.Transform.Position;
        App.WindowManager.Close(WindowConst.ScmjMissCardType);
    }
}
