namespace Lumora.Client.TableUi;

/// <summary>A seat's win counter in the unlimited-win games; elsewhere the local player's passed wins.</summary>
public sealed class ConsecutiveHuNumber : BaseBehaviour
{
    const float Tight = -4;

    public SceneObject? smallImage,
        bigImage;
    public Text? czHuText;
    public ArtNumber? bigNumber;

    /// <summary>Wins let pass in this round.</summary>
    public int guoHuNum { get; private set; }

    public void UpdateUI(int num)
    {
        var crazy = GameUtils.IsCrazyMj();
        var large = crazy && num >= (PlayerInfoMgr.Instance.loginData?.fc.huCount ?? 0);
        if (!crazy)
            guoHuNum = num;
        smallImage?.SetActive(!large);
        bigImage?.SetActive(large);
        if (large)
            bigNumber?.SetText($"胡{num}", Tight);
        else if (czHuText != null)
            czHuText.Value = crazy ? $"胡x{num}" : $"过胡{num}次";
    }

    protected override void OnDisable()
    {
        if (guoHuNum == 0) // passed wins are still to be seen when the table comes back
            smallImage?.SetActive(false);
        bigImage?.SetActive(false);
    }
}
