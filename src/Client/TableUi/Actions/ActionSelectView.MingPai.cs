using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// The open-hand option: in some games a player may open the hand after a draw for a higher multiple, and can undo that before
/// discarding.
/// </summary>
public partial class ActionSelectView
{
    const int LeastMulti = 2;

    public ActionButton btnMingPai = null!,
        btnCancelMingpai = null!;

    void CheckMingPai()
    {
        var pending = App.ConnManager.CheckTryMingpai();
        if (showsRecording || !pending && !GameUtils.IsShowMingPai())
        {
            btnMingPai.Hide();
            btnCancelMingpai.Hide();
        }
        else if ((View?.dashBoard?.curLicense ?? Direction.Unknown) is Direction.Unknown or Direction.Front)
        {
            if (pending)
                ShowSetMingpai();
            else
                ShowResetMingpai();
        }
    }

    /// <summary>Shows the open-hand option as not chosen.</summary>
    void ShowResetMingpai()
    {
        if (!App.WindowManager.IsShow(WindowConst.ScmjChangeCard) && !App.WindowManager.IsShow(WindowConst.ScmjMissCardType))
        {
            var multi = Multi();
            // The button has a picture for each of these multiples, and one that names none.
            btnMingPai.Still(multi is 2 or 4 or 6 or 8 ? $"mingpai-{multi}" : "mingpai");
            btnPass.Jump("guo");
        }
        btnCancelMingpai.Hide();
        Model?.MingPaiDirList.Remove(Direction.Front);
        FinishMingPai();
    }

    /// <summary>Shows the open-hand option as chosen.</summary>
    void ShowSetMingpai()
    {
        btnMingPai.Hide();
        btnCancelMingpai.Show();
        btnPass.Jump("guo");
        if (Model is { } table && !table.MingPaiDirList.Contains(Direction.Front))
            table.MingPaiDirList.Add(Direction.Front);
        FinishMingPai();
    }

    /// <summary>Offers to pass only beside something that can be passed.</summary>
    void FinishMingPai()
    {
        var others = Enumerable
            .Range(0, btnsGroup.ChildCount)
            .Select(btnsGroup.Child)
            .Count(button => button.Object.ActiveSelf && button != btnPass.Transform);
        if (others == 0)
            btnPass.Hide();
        FixBtnPosition();
    }

    /// <summary>The multiple for an open hand in this room.</summary>
    static int Multi() =>
        ConfigCenter
            .Instance.GetConfig(ConfigConst.gold_rule_config)
            .Items("data")
            .LastOrDefault(rule => rule.Int("serverId") == Model?.homeInfo?.ServerId)
            is { } here
            ? here.Int("mingPai")
            : LeastMulti;

    void OnBtnMingPaiClick()
    {
        if (Model is not { homeInfo: { } room } table || table.MingPaiDirList.Contains(Direction.Front))
            return;
        MahjongSocketCmd.ReqMingPai(room.HomeId, true);
        ShowSetMingpai();
    }

    void OnBtnCancelMingpaiClicked()
    {
        if (Model?.homeInfo is not { } room)
            return;
        MahjongSocketCmd.ReqCancelMingPai(room.HomeId);
        ShowResetMingpai();
        App.ConnManager.ResetTryMingpai();
    }
}
