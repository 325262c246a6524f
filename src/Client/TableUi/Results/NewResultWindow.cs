using System.Text.Json.Nodes;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The newer result window: cards from the bag pay a loss back or double a win.</summary>
public sealed partial class NewResultWindow : BaseGoldResultWindow
{
    /// <summary>The cards that pay a loss back and that double a win.</summary>
    const int NoLoseCard = (int)RewardType.ItemMsk,
        DoubleCard = (int)RewardType.ItemFbk;

    /// <summary>The server's reasons for a new balance: such a card was used.</summary>
    const int PaidBack = 9,
        Doubled = 10;

    /// <summary>Seconds after which the continue buttons show though the item list has not come.</summary>
    const float ItemConfigWait = 1.5f;

    static readonly Colour noLoseCount = new(133 / 255f, 168 / 255f, 233 / 255f),
        doubleCount = new(1, 184 / 255f, 174 / 255f);

    public Image NoLoseOrDoubleItemImg = null!;
    public Text btnShareTxt = null!,
        NoLoseOrDoubleItemNum = null!;

    /// <summary>The offered card: its entry in the item list, its item id, and how many it takes.</summary>
    int id,
        itemId,
        itemNum;

    protected override void OnCreate()
    {
        Listen(SocketMsg.SocketCoinUpdate, OnCoinUpdate);
        Listen(EventConst.UpdateBagItem, _ => ShowNeed());
    }

    void OnCoinUpdate(object? body)
    {
        if (body is PbMessage { PushDeskCoinUpdate.Type: PaidBack or Doubled })
            HideShareDouble();
    }

    protected override void ShowOwn(CoinShare own)
    {
        base.ShowOwn(own);
        ShowSheet();
        QuickStartNewMgr.Instance.upgradeInfo.lastHomeDetail = Room; // the next search celebrates a higher one
        Statistic.RoundResult(Overlay?.passedWins.Count ?? 0, Room?.serverId ?? 0, Model?.StatisticGhostNum ?? 0, myMoney);
    }

    protected override void OnDetailOpened(Direction direction) =>
        Statistic.RoundDetails(own: direction == Direction.Front, myMoney, category);

    protected override void DrawVideoBtn()
    {
        OpenCarnivalTask();
        OnHideShare();
        if (data.IsPaid || category == (int)GameType.TYPE_CRAZYMJ_BUXIPAI || GameUtils.IsHongZhongXueLiuType(category))
            return;
        // The offer moves the buttons aside, so they wait for it. A failed request is never answered, hence the time limit.
        ShowContinueButtons(false);
        AddSequence(Stage.Tweens.Sequence().AppendInterval(ItemConfigWait).Set(() => ShowContinueButtons(true)));
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            text =>
            {
                if (!this.IsAlive())
                    return;
                ShowContinueButtons(true);
                if (Json.Parse(text).Get("data") is { } items)
                    OfferCards(items);
            }
        );
    }

    void OfferCards(JsonNode items)
    {
        App.BagManager.SetLocalItemCfg(new() { ["itemConfig"] = items.DeepClone() });
        itemId = myMoney < 0 ? NoLoseCard : DoubleCard;
        var card = items.Items().FirstOrDefault(item => item.Int("itemId") == itemId);
        var covers = card.Int("awardCoin");
        if (myMoney == 0 || covers <= 0)
            return;
        id = card.Int("id");
        itemNum = CardsFor(myMoney, covers);
        NoLoseOrDoubleItemImg.Sprite = myMoney < 0 ? "info_pic_01" : "info_pic_02";
        btnShareTxt.Value = myMoney < 0 ? "免输金币" : "双倍赢金币";
        NoLoseOrDoubleItemNum.Colour = myMoney < 0 ? noLoseCount : doubleCount;
        ShowNeed();
        shareGroup.SetActive(true);
    }

    /// <summary>How many cards it takes, and whether the player has them.</summary>
    void ShowNeed() => NoLoseOrDoubleItemNum.Value = App.BagManager.GetItemNum(itemId) >= itemNum ? $"x{itemNum}" : $"需{itemNum}张";

    /// <summary>How many cards cover the sum, when one covers so many coins.</summary>
    public static int CardsFor(long coins, int covers) => (int)Math.Min(int.MaxValue, (Math.Abs(coins) + covers - 1) / covers);

    /// <summary>Uses the cards, or sells those that are missing.</summary>
    void OnShare()
    {
        var owned = App.BagManager.GetItemNum(itemId);
        if (itemNum > owned)
        {
            App.WindowManager.Open(WindowConst.ShopBuyWindow, itemId, (int)(itemNum - owned));
            PurchaseManager.Instance.firstBuyScene = itemId == DoubleCard ? FirstBuyScene.DoubleCard : FirstBuyScene.NoLoseCard;
            return;
        }
        if (Model?.roundInfo is not { } info)
            return;
        // If the request is lost, the result that comes with the next connection differs, and offers it again.
        data.IsPaid = true;
        MahjongSocketCmd.ReqUseNoLoseOrDouble(info.BattleId, info.RoundId, id, itemId, itemNum);
        Statistic.ItemUsed(itemId, itemNum);
        OnHideShare();
    }
}
