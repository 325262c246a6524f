using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Confirms the three tiles that the player has picked for the exchange.</summary>
public sealed class ScmjChangeCardWindow : BaseWindow
{
    const int Tiles = 3;
    const string Confirm = "确定";

    public SceneObject group = null!;

    /// <summary>The confirm button; the hand enables it according to the selection.</summary>
    public Button btn = null!;
    public Text BtnTxt = null!;
    public Image TipsImg = null!;

    Routine? countDown;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClearCountDown();
        var seconds = Args(data).Optional(0, 0);
        if (seconds < 1)
            BtnTxt.Value = Confirm;
        else
            // Nothing is sent when the countdown ends: the server decides.
            countDown = StartRoutine(Countdown.Run(seconds, count => BtnTxt.Value = $"{Confirm}({count})"));
        TipsImg.Sprite = GameUtils.IsCrazyMj() ? "dj_ts3" : "dj_ts1";
        TipsImg.SetNativeSize();
    }

    /// <summary>The back key leaves it: the tiles are still to be chosen.</summary>
    protected internal override bool PressClose() => true;

    public override void AppearAction() => FadeIn(Sheet);

    public override void CloseAction(Action done) => FadeAway(done);

    void ClearCountDown()
    {
        countDown?.Stop();
        countDown = null;
    }

    void OnClick()
    {
        ClearCountDown();
        App.WindowManager.Close(WindowConst.ScmjChangeCard);
        if (OwnHand is not { } hand || hand.GetScmjAb() is not { } choice)
            return;
        if (choice.ChosenSids.Count < Tiles)
            choice.SetChooseCardsRecommond();
        int[] sids = [.. choice.ChosenSids];
        if (sids.Length != Tiles)
            return;
        hand.RemoveCards(sids);
        ScmjCmd.ChangeCard(sids);
        (
            App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetCompt() as ScmjGameControllerCompt
        )?.ShowChangeCardAniByDir(Direction.Front);
    }
}
