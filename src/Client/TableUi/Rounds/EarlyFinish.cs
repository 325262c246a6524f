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

    /// <summary>The local player's part in the match is over, so leaving needs no confirmation.</summary>
    [SetByCode]
    public bool HasXueZhanHu;

    /// <summary>The player asked for another table, and waits for the server to free the seat.</summary>
    public static bool IsChangeDesk
    {
        get => Stage.Current.Single<Asked>().ForDesk;
        set => Stage.Current.Single<Asked>().ForDesk = value;
    }

    sealed class Asked
    {
        public bool ForDesk;
    }

    public bool IsShown => QuitBtn.ActiveSelf || NextRoundBtn.ActiveSelf;

    public override void Reset() => Hide();

    /// <param name="type">How the local player's part has ended.</param>
    public void Show(EndType type)
    {
        // A seat's flag may still be animating when the round ends.
        if (!IsCoinMatch || Model?.roundInfo is { RoundStatus: not (int)RoundStatus.Playing })
            return;
        var category = Model?.homeInfo?.Category ?? 0;
        var blood = category is (int)GameType.TypeXueZhanDaoDi or (int)GameType.TypeXueLiuChengHe;
        switch (type)
        {
            case EndType.Ron or EndType.Tumo:
                QuitBtn.SetActive(false);
                ShowNextRound(0);
                if (blood)
                    HasXueZhanHu = true;
                break;
            case EndType.Broken:
                QuitBtn.SetActive(true);
                ShowNextRound(BesideQuit);
                if (blood || GameUtils.IsCrazyMjType(category))
                    HasXueZhanHu = true;
                break;
        }
        App.WindowManager.Close(WindowConst.CardRecordWindow);
        App.WindowManager.Close(WindowConst.CardRecordBuyWindow);
    }

    void ShowNextRound(float x)
    {
        NextRoundBtn.SetActive(true);
        NextRoundBtn.Transform.LocalPosition = new Vector3(x, Height, 0);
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
            NextMatch.Start(GoldEnterType.NextRound, 0);
        else
            LeaveForNextRound();
    }

    /// <summary>The blood battle goes on in any of its rooms, the other games in the same one.</summary>
    static bool CanGoOn(BeanHomeDetail room) =>
        room.category == (int)GameType.TypeXueZhanDaoDi
            ? PlayerInfoMgr.Instance.GetCanPlayServerConfig() != null
            : PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success;

    /// <summary>Gives up the seat; <see cref="NextRoundByCallBack"/> continues.</summary>
    public static void LeaveForNextRound()
    {
        if (Room is { category: not (int)GameType.TypeXueZhanDaoDi })
            IsChangeDesk = true;
        PlayerInfoMgr.Instance.IsChangeDeskClickAndNoMatchStartYet = true;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.NextRoundBeforEnd);
    }

    /// <summary>The server has freed the seat.</summary>
    public static void NextRoundByCallBack()
    {
        IsChangeDesk = false;
        NextMatch.CloseSichuanResult();
        NextMatch.Start(GoldEnterType.NextRound, 0);
    }
}
