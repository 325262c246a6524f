using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The buttons of a player who has won or is broke while the others play on: to the next coin match, or out.</summary>
public sealed class EarlyFinish : OverlayElement
{
    const float Height = -200,
        BesideQuit = 198;

    public SceneObject QuitBtn = null!,
        NextRoundBtn = null!;

    /// <summary>The local player's part in the match is over, so the menu's exit asks no question.</summary>
    [SetByCode]
    public bool HasXueZhanHu;

    /// <summary>The player has asked for the next match, which begins in a room of the same level once the server has freed the seat.</summary>
    public static bool IsChangeDesk
    {
        get => Stage.Current.Single<Asked>().ForDesk;
        set => Stage.Current.Single<Asked>().ForDesk = value;
    }

    sealed class Asked
    {
        public bool ForDesk;
    }

    /// <summary>The middle of the buttons' upper edge, in the world, also before they show.</summary>
    public Vector3 Top => Transform.ToWorld(new(0, Height + NextRoundBtn.Transform.Height / 2, 0));

    public bool IsShown => QuitBtn.ActiveSelf || NextRoundBtn.ActiveSelf;

    public override void Reset() => Hide();

    /// <param name="type">How the local player's part has ended.</param>
    public void Show(EndType type)
    {
        // A seat's flag may still be animating when the round ends.
        if (!IsCoinMatch || Model?.roundInfo is { RoundStatus: not (int)RoundStatus.Playing })
            return;
        if (type is EndType.Ron or EndType.Tumo or EndType.Broken)
        {
            var broke = type == EndType.Broken;
            QuitBtn.SetActive(broke);
            NextRoundBtn.SetActive(true);
            NextRoundBtn.Transform.LocalPosition = new Vector3(broke ? BesideQuit : 0, Height, 0);
            var category = Model?.homeInfo?.Category ?? 0;
            if (category is (int)GameType.TypeXueZhanDaoDi or (int)GameType.TypeXueLiuChengHe || broke && GameUtils.IsCrazyMjType(category))
                HasXueZhanHu = true;
        }
        // He has no more use for the tile counter.
        App.WindowManager.Close(WindowConst.CardRecordWindow);
        App.WindowManager.Close(WindowConst.CardRecordBuyWindow);
    }

    public void Hide()
    {
        QuitBtn.SetActive(false);
        NextRoundBtn.SetActive(false);
    }

    void OnQuit() => GameUtils.HomeQuit(false);

    // ---- to the next match ----

    /// <summary>Whoever cannot afford another match is offered coins first, and keeps his seat if he declines them.</summary>
    void OnNextRound()
    {
        if (Room is { } room && !CanGoOn(room))
            NextMatch.Start(GoldEnterType.NextRound, sameTable: false);
        else
            LeaveForNextRound();
    }

    /// <summary>The blood battle goes on in any of its rooms, the other games in the same one.</summary>
    static bool CanGoOn(BeanHomeDetail room) =>
        room.category == (int)GameType.TypeXueZhanDaoDi
            ? PlayerInfoMgr.Instance.GetCanPlayServerConfig() != null
            : PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success;

    /// <summary>
    /// Gives up the seat. Once the server has freed it, <see cref="NextRoundByCallBack"/> continues; for the blood battle, a quick
    /// start does.
    /// </summary>
    public static void LeaveForNextRound()
    {
        if (Room is { category: not (int)GameType.TypeXueZhanDaoDi })
            IsChangeDesk = true;
        PlayerInfoMgr.Instance.IsChangeDeskClickAndNoMatchStartYet = true;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.NextRoundBeforEnd);
    }

    /// <summary>Continues in a room of the same level, now that the server has freed the seat.</summary>
    public static void NextRoundByCallBack()
    {
        IsChangeDesk = false;
        NextMatch.CloseSichuanResult();
        NextMatch.Start(GoldEnterType.NextRound, sameTable: false);
    }
}
