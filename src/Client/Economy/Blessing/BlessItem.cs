namespace Lumora.Client.Economy;

/// <summary>One blessing in the chooser: its picture on a magic circle, its multiple and its price.</summary>
public sealed class BlessItem : BaseBehaviour
{
    /// <summary>The slots of the animations whose pictures are replaced, with the picture that each holds at first.</summary>
    static readonly (string Name, string Picture) itemSlot = ("211", "2"),
        flagSlot = ("zitie02", "pray_flag_606"),
        multipleSlot = ("ziyanshit0311", "ziyanshit03"),
        glowSlot = ("ziyanshit02", "ziyanshit02");

    /// <summary>The magic circle, and the animations that play when the multiple changes.</summary>
    public SpineCtrl mofazhen = null!,
        shengji01 = null!,
        shengji02 = null!,
        shengji04 = null!;

    /// <summary>The multiple, which stays at the corner.</summary>
    public Image shengji03 = null!;
    public BlessPrice blessPrice = null!;

    BlessItemData? data;
    Routine? showMultiple;

    /// <summary>A blessing without a record is not shown.</summary>
    public void UpdateData(BlessItemData? record)
    {
        data = record;
        Object.SetActive(data != null);
        if (data == null)
            return;
        Object.Name = $"bless{data.id}";
        blessPrice.UpdatePrice(data.GetPrice(BlessMgr.Instance.curBlessNum));
        mofazhen.ChangeBySprite(data.imgName, itemSlot.Name, itemSlot.Picture);
        mofazhen.ChangeBySprite(data.tagName, flagSlot.Name, flagSlot.Picture);
    }

    /// <summary>The new multiple flashes over the picture, and a second later stays at its corner.</summary>
    public void PlayLevelup(int level)
    {
        if (data == null)
            return;
        shengji03.Object.SetActive(false);
        shengji03.Sprite = $"qfjb_{level}";
        ShowShengji3(1000);
        shengji01.PlaySpine(animation: "shengji01", autoDestroy: false, autoHide: false);
        shengji02.PlaySpine(animation: "shengji01", autoDestroy: false, autoHide: false);
        shengji04.PlaySpine(animation: "shengji04", autoDestroy: false, autoHide: false);
        shengji04.ChangeBySprite($"qfjb_{level}", multipleSlot.Name, multipleSlot.Picture);
        shengji02.ChangeBySprite(level < BlessMgr.Splendid ? "qfjb_ys1" : "qfjb_ys2", glowSlot.Name, glowSlot.Picture);
        blessPrice.UpdatePrice(data.GetPrice(level));
    }

    /// <summary>Shows the multiple at the corner after the wait's whole seconds. A new call replaces the wait.</summary>
    public void ShowShengji3(int milliseconds)
    {
        StopRoutine(showMultiple);
        showMultiple = InvokeLater(() => shengji03.Object.SetActive(true), milliseconds / 1000);
    }

    public void OnClickBless()
    {
        if (data == null || !App.WindowManager.IsShow(WindowConst.BlessWindow))
            return;
        var blessings = BlessMgr.Instance;
        var num = blessings.curBlessNum;
        var sent = blessings.TryBless(new(data, num, play: true, prepare: (_, _) => App.WindowManager.Close(WindowConst.BlessWindow)));
        Statistic.BlessNumUse(sent, num, data.id, paid: data.CheckFree(1) ? num - 1 : num);
    }

    protected override void OnStart() =>
        mofazhen.PlaySpine(
            animation: "mofazhen1",
            complete: _ => mofazhen.PlaySpine(animation: "mofazhen2", loop: true),
            autoDestroy: false,
            autoHide: false
        );
}
