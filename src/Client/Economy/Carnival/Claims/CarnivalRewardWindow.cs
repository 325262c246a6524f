namespace Lumora.Client.Economy;

public delegate void CarnivalRewardWindowCloseFunc();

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
        CarnivalUtils.ShowPicture(Icon, param.cfg.icon, 1.6f, Reveal);
        InvokeLater(Reveal, PicturePatience);
    }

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
