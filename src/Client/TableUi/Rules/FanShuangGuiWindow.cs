namespace Lumora.Client.TableUi;

/// <summary>Introduces the rooms with two kinds of wild tiles.</summary>
public sealed class FanShuangGuiWindow : IntroductionWindow
{
    protected override int maxIndex => 1;

    /// <param name="data">The coin room.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        SetTarget(Args(data).Optional<BeanHomeDetail>(0));
        ShowPage(1);
    }

    protected override string GetSpriteName(int page) => gameType == GameType.Type100 ? "bg_ybz" : "bg_tdh";
}
