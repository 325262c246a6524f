/*
 * Shows one emotion with its price tag and cool-down ring, and throws it at the card's player when
 * tapped. DataChanged has to come first, because the price, the tag and the tap all read the card
 * and the emotion that it stores. The card holds what its cells share: the burst switch, the
 * balance and the target.
 */
namespace Lumora.Client.TableUi;

/// <summary>One emotion to throw on a player's card, with its price tag and the cool-down ring.</summary>
public sealed class ChatInterEmoItemRender : Component
{
    public Image mask = null!,
        circle = null!;
    public SceneObject burst = null!;
    public Text burstNum = null!;

    ChatInterEmoWindow card = null!;
    ChatInterEmoData ItemData = null!;

    int Price => card.isFive ? ItemData.Jiage5 : ItemData.Jiage1;

    public void DataChanged(ChatInterEmoWindow owner, ChatInterEmoData emotion)
    {
        card = owner;
        ItemData = emotion;
        Object.Name = $"Throw{emotion.id}";
        mask.Sprite = $"int_emo_{emotion.id - ChatInterEmoData.BaseId}";
        UpdateJiage();
        OnTimeInterval();
    }

    public void UpdateJiage()
    {
        // The first match wins: a free period hides the members' tag, and a price of 0, as for an
        // emotion without a burst, leaves the tag empty even for a member.
        burstNum.Value =
            ChatInterEmoWindow.IsFreePeriod ? "限时免费"
            : ItemData.hy > 0 ? "专属"
            : Price < 1 ? ""
            : App.HyManager.GetIsHy() ? "免费"
            : $"{Price}钻/次";
        burst.SetActive(burstNum.Value != "");
    }

    protected override void OnFrame()
    {
        if (circle.Amount > 0)
            OnTimeInterval();
    }

    void OnTimeInterval() => circle.Amount = (float)ChatMgr.Instance.CooldownLeft / ChatMgr.ThrowCooldown;

    void OnClick()
    {
        if (ChatMgr.Instance.CooldownLeft > 0)
            return;
        var count = card.isFive ? ChatInterEmoData.Burst : 1;
        var member = App.HyManager.GetIsHy();
        // Counted before the checks below, so taps refused for lack of membership or diamonds are
        // counted too.
        Statistic.EmotionThrown(ItemData.id, count, member);
        if (ItemData.hy > 0 && !member)
            return;
        var cost = member || ChatInterEmoWindow.IsFreePeriod ? 0 : Price;
        if (cost > 0 && card.ZuanshiNum < cost)
        {
            DiamondSources.TellShortage();
            return;
        }
        ChatMgr.Instance.LastThrow = GameUtils.GetTimestamp();
        card.ZuanshiNum -= cost;
        App.WindowManager.CloseWindow(card);
        ChatMgr.Say(ChatType.ChatTypeInteractionEmotion, ItemData.id, card.scoreUid, count);
    }
}
