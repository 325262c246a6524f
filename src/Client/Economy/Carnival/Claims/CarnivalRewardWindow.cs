namespace Lumora.Client.Economy;

public delegate void CarnivalRewardWindowCloseFunc();

/// <summary>A won prize to celebrate.</summary>
/// <param name="closeFunc">Goes on with the claim.</param>
public sealed record CarnivalRewardWindowParam(CarnivalRewardConfig cfg, CarnivalRewardWindowCloseFunc? closeFunc);

/// <summary>Celebrates a big prize. The claim goes on when it closes.</summary>
public sealed class CarnivalRewardWindow : BaseWindow
{
    /// <summary>Seconds to wait for the prize's picture before showing the window without it.</summary>
    const float PicturePatience = 3;

    public AsyncImage Icon = null!;
    public Text Des = null!;
    public SceneObject Group = null!,
        Bg = null!;

    CarnivalRewardWindowParam? param;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out param))
            return;
        Group.SetActive(false);
        Bg.SetActive(false);
        Des.Value = param.cfg.desc;
        ItemPicture.ShowAtNaturalSize(Icon, param.cfg.icon, 1.6f, Reveal);
        InvokeLater(Reveal, PicturePatience);
    }

    /// <summary>Shows the whole window at once, so that the picture does not pop up later.</summary>
    void Reveal()
    {
        Group.SetActive(true);
        Bg.SetActive(true);
    }

    public override void Close(object?[] data)
    {
        var goOn = param?.closeFunc;
        param = null;
        goOn?.Invoke();
        base.Close(data);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.PutOff);
    }
}
