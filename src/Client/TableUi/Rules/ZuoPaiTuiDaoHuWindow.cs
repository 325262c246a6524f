namespace Lumora.Client.TableUi;

/// <summary>Introduces 做牌推倒胡 on two pages; the start button is on the second.</summary>
public sealed class ZuoPaiTuiDaoHuWindow : IntroductionWindow
{
    protected override int maxIndex => 2;

    /// <param name="data">See <see cref="IntroductionWindow.WithRoom"/>.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        SetTarget(data is [WithRoom or WithGame, var target] ? target : null);
        ShowPage(1);
    }

    protected override string GetSpriteName(int page) => page == 1 ? "bg_zptdh01" : "bg_zptdh02";

    protected override void ShowPage(int page)
    {
        base.ShowPage(page);
        StartGame.SetActive(index == maxIndex);
    }
}
