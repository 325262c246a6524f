using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The newer result window: cards from the bag pay a loss back or double a win.</summary>
public sealed partial class NewResultWindow : BaseGoldResultWindow
{
    const int NoLoseCard = 130001,
        DoubleCard = 130002,
        SceneNoLose = 8,
        SceneDouble = 9,
        PaidBack = 9,
        Doubled = 10;

    static readonly Colour noLoseCount = new(133 / 255f, 168 / 255f, 233 / 255f),
        doubleCount = new(1, 184 / 255f, 174 / 255f);

    public Image NoLoseOrDoubleItemImg = null!;
    public Text btnShareTxt = null!,
        NoLoseOrDoubleItemNum = null!;

    int id,
        itemId,
        itemNum;

    protected override void OnCreate() => Listen(SocketMsg.SocketCoinUpdate, OnCoinUpdate);

    void OnCoinUpdate(object? body)
    {
        if (body is PbMessage { PushDeskCoinUpdate.Type: PaidBack or Doubled })
            HideShareDouble();
    }

    protected override void DrawVideoBtn()
    {
        OpenCarnivalTask();
        HideShareDouble();
        if (category == (int)GameType.TYPE_CRAZYMJ_BUXIPAI || GameUtils.IsHongZhongXueLiuType(category) || myMoney == 0)
            return;
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            text =>
            {
                if (!this.IsAlive() || Json.Parse(text).Get("data") is not { } items)
                    return;
                BagManager.Instance.SetLocalItemCfg(new() { ["itemConfig"] = items.DeepClone() });
                itemId = myMoney < 0 ? NoLoseCard : DoubleCard;
                var card = items.Items().FirstOrDefault(item => item.Int("itemId") == itemId);
                var covers = card.Int("awardCoin");
                if (covers <= 0)
                    return;
                id = card.Int("id");
                itemNum = CardsFor(myMoney, covers);
                NoLoseOrDoubleItemImg.Sprite = myMoney < 0 ? "info_pic_01" : "info_pic_02";
                btnShareTxt.Value = myMoney < 0 ? "免输金币" : "双倍赢金币";
                NoLoseOrDoubleItemNum.Value = $"x{itemNum}";
                NoLoseOrDoubleItemNum.Colour = myMoney < 0 ? noLoseCount : doubleCount;
                shareGroup.SetActive(true);
            }
        );
    }

    /// <summary>How many cards cover the sum, when one covers so many coins.</summary>
    public static int CardsFor(long coins, int covers) => (int)Math.Min(int.MaxValue, (Math.Abs(coins) + covers - 1) / covers);

    /// <summary>Uses the cards, or sells those that are missing.</summary>
    void OnShare()
    {
        var owned = BagManager.Instance.GetItemNum(itemId);
        if (itemNum > owned)
        {
            App.WindowManager.Open(WindowConst.ShopBuyWindow, itemId, (int)(itemNum - owned));
            PurchaseManager.Instance.firstBuyScene = itemId == DoubleCard ? SceneDouble : SceneNoLose;
            return;
        }
        if (Model?.roundInfo is not { } info)
            return;
        MahjongSocketCmd.ReqUseNoLoseOrDouble(info.BattleId, info.RoundId, id, itemId, itemNum);
        Statistic.ShopItemState(3, itemId, itemNum);
        HideShareDouble();
    }
}
