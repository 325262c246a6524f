namespace Lumora.Client.Economy;

/// <summary>Base of the cards of <see cref="GoldBrokenWindow"/>: an amount of coins or beans and the button that gets it.</summary>
public abstract class GoldBrokenCard : Component
{
    public Image Icon = null!;
    public Text RewardNum = null!,
        BtnText = null!,
        NobleMutipleText = null!;
    public SceneObject Noble = null!,
        BtnIcon = null!;

    protected int NobleMultiple = 1;

    protected void Show(bool beans, long amount, string button, bool withIcon)
    {
        Object.SetActive(true);
        Icon.Sprite = beans ? MoneyPicture.OfBeans(amount) : MoneyPicture.OfCoins(amount);
        RewardNum.Value = App.StringUtils.ConvertToChineseUnit(amount) + TicketOffer.Name(beans);
        Noble.SetActive(NobleMultiple > 1);
        NobleMutipleText.Value = $"贵族{NobleMultiple}倍";
        BtnIcon.SetActive(withIcon);
        BtnText.Value = button;
    }

    /// <summary>Runs now or when the configuration has arrived, unless the window has gone by then.</summary>
    protected void WithConfig(string name, Action<JsonNode?> then) =>
        ConfigCenter.Instance.GetConfigByName(
            name,
            text =>
            {
                if (this.IsAlive())
                    then(Json.Parse(text));
            }
        );
}
