using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Before the first turn each player gives three tiles away and gets three others.</summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>For <see cref="ScmjGameUIViewCompt.ShowOtherPlayerState"/>: the other players choose tiles.</summary>
    internal const int ForExchange = 1;

    /// <summary>The server's status of an exchange that is over.</summary>
    const int Finished = 3;

    const int Tiles = 3;

    static readonly Direction[] others = [Direction.Left, Direction.Right, Direction.Top];

    /// <summary>The three tiles that the server gives away for a player who does not choose.</summary>
    IReadOnlyList<int> proposed = [];

    void OnChangeCard(object? body)
    {
        if (body is PbMessage { PushDeskChangeCard.Info: { } info })
            ChangeCard(info);
    }

    /// <summary>Opens the exchange window, or shows that the tiles are already given.</summary>
    public void ChangeCard(Bean_Desk_ChangeCardInfo data)
    {
        proposed = data.RecommendSids;
        if (data.ActualSids.Count > 0)
        {
            OwnHand?.RemoveCards(data.ActualSids);
            ShowChangeCardAniByDir(Direction.Front, isAni: false);
        }
        else if (data.Status != Finished)
        {
            App.WindowManager.Open(WindowConst.ScmjChangeCard, (int)MathF.Round(data.RemainTime / 1000f));
            OwnHand?.GetScmjAb()?.SetChooseCardNum(Tiles);
            OwnHand?.GetScmjAb()?.SetChooseCards(data.RecommendSids);
            if (
                data.RecommendSids.Count < Tiles
                && App.WindowManager.GetWindow<ScmjChangeCardWindow>(WindowConst.ScmjChangeCard)?.btn is { } confirm
            )
                confirm.Interactable = false;
        }
        SichuanOverlay?.ShowOtherPlayerState(ForExchange, data.Operate);
    }

    void OnChangeCardActionEnd(object? body)
    {
        if (body is not PbMessage { PushDeskChangeCardOperate: { } push } || SichuanOverlay is not { } overlay)
            return;
        overlay.HideOhterPlayerState(push.Uid, ForExchange);
        if (push.Uid == GameContext.Uid && App.WindowManager.IsShow(WindowConst.ScmjChangeCard))
        {
            // The server plays for him.
            Close(WindowConst.ScmjChangeCard);
            OwnHand?.RemoveCards(proposed);
        }
        if (Model is { } model)
            ShowChangeCardAniByDir(model.GetPlayerRelativeDirection(push.Uid));
    }

    /// <summary>The seat has laid its three tiles down.</summary>
    /// <param name="dir">Which.</param>
    /// <param name="isAni">Let the player see them go there.</param>
    public void ShowChangeCardAniByDir(Direction dir, bool isAni = true)
    {
        if (Exchange is not { } exchange)
            return;
        exchange.Object.SetActive(true);
        exchange.ShowCardByDir(dir, isAni);
        View?.gameAniView?.StartShowEffectCamera();
    }

    /// <summary>For developers: plays the exchange animation without changing any hand.</summary>
    [CalledByPatches]
    public void TestChangeCardAni()
    {
        ShowChangeCardAniByDir(Direction.Front);
        Exchange?.Play((int)ChangeCardType.NiShizhen, () => { }, mustPlay: true);
    }

    public void ClearChangeCardAni()
    {
        ResetCardAni();
        Exchange?.Object.SetActive(false);
        Overlay?.startTips.HideStartTips();
    }

    public void ResetCardAni() => Exchange?.Reset();

    void OnChangeCardResult(object? body)
    {
        if (body is not PbMessage { PushDeskChangeCardResult: { Info: { } info, Hancard: { } hand } })
            return;
        Close(WindowConst.ScmjChangeCard);
        SichuanOverlay?.Reset();
        if (Model?.handCardMap is not { } hands || !hands.ContainsKey(GameContext.Uid))
        {
            GameUtils.OnDataError();
            return;
        }
        hands[GameContext.Uid] = hand;
        // A player who did not choose in time gave the proposed tiles.
        if (info.ActualSids.Count == 0)
            OwnHand?.RemoveCards(info.RecommendSids);
        foreach (var seat in GameUtils.GetDirectionArray())
            ShowChangeCardAniByDir(seat);
        ForOthers(seat => seat.DoPutdown(BaseHandView.AnyTaken, 0, 0));
        Overlay?.startTips.ShowStartTips(
            WayRound((ChangeCardType)info.Method) is { } way ? $"换牌中，本局[{way}]换牌" : "换牌中",
            BannerPlace
        );
        if (Exchange is { } exchange)
        {
            exchange.Object.SetActive(true);
            // The choice of a suit waits for the new tiles, also when a stall has brought the two messages together.
            App.SocketMessageHandler.LockByTime(ScmjChangeCardAniView.Length);
            exchange.Play(info.Method, TakeTiles, mustPlay: true);
        }
        else
            TakeTiles();

        void TakeTiles()
        {
            ClearChangeCardAni();
            OwnHand?.GetScmjAb()?.SetChooseCardNum(1);
            OwnHand?.ChangeCard(hand, info.AcquireSids);
            ForOthers(seat => seat.DoPickup(null));
            if (Exchange != null)
                foreach (var seat in GameUtils.GetDirectionArray())
                    ScmjChangeCardAni3D.TakeUp(seat, info.AcquireSids);
        }
    }

    static string? WayRound(ChangeCardType method) =>
        method switch
        {
            ChangeCardType.NiShizhen => "逆时针",
            ChangeCardType.ShunShizhen => "顺时针",
            ChangeCardType.DuiJia => "对家交换",
            _ => null,
        };

    /// <summary>Does the same to each other hand as often as tiles are exchanged, and then puts it in order.</summary>
    static void ForOthers(Action<BaseHandView> threeTimes)
    {
        foreach (var direction in others)
        {
            if (View?.handCardViewMap.GetValueOrDefault(direction) is not { } seat)
                continue;
            for (var i = 0; i < Tiles; i++)
                threeTimes(seat);
            seat.OrderHandCard();
        }
    }
}
