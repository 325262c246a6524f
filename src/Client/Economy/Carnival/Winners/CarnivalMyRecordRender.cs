/*
 * Shows one prize record and offers the action that its status allows. initData keeps the record
 * together with its prize kind, and the two button handlers later hand both to CarnivalMgr.
 */
namespace Lumora.Client.Economy;

/// <summary>A row with one of the player's own prizes: to be claimed, claimed or expired.</summary>
public sealed class CarnivalMyRecordRender : Component
{
    public Text indexTxt = null!,
        uidTxt = null!,
        rewardTxt = null!;
    public SceneObject LookBtn = null!,
        ReceiveBtn = null!,
        ExpireTip = null!;

    CarnivalMyRewardRecordData recordData = new();
    CarnivalRewardConfig? cfg;

    static CarnivalMgr Manager => CarnivalMgr.Instance;

    public void initData(CarnivalMyRewardRecordData record)
    {
        recordData = record;
        // Null when the prize kinds are not loaded or lack this id. The prize text then stays as
        // it was and both buttons do nothing, so load CarnivalRewardConfig before calling
        // initData.
        cfg = Manager.GetRewardConfigById(record.award_id);
        indexTxt.Value = $"{record.fid}";
        // What the app delivers goes to this account, anything else to the one that has won.
        var receiver = cfg?.receive_type == CarnivalReceiveType.VIRTUAL_PROPS_APP ? GameContext.Uid : record.uid;
        uidTxt.Value = $"{receiver}";
        if (cfg != null)
            rewardTxt.Value = cfg.desc;
        LookBtn.SetActive(record.status == MyRecordStatus.GOT);
        var isClaimable = record.status is MyRecordStatus.CHECK or MyRecordStatus.READY;
        ReceiveBtn.SetActive(isClaimable && record.fid == Manager.carnivalInfo?.fid);
        // Catches whatever the two buttons above leave over, so it must be set after them. A READY
        // prize of period 6 shows as expired once period 7 is current.
        ExpireTip.SetActive(!LookBtn.ActiveSelf && !ReceiveBtn.ActiveSelf);
    }

    void OnLook()
    {
        if (cfg != null)
            Manager.ViewReward(cfg, recordData.fid, recordData.mobile, recordData.uid, recordData.desc_info);
    }

    void OnReceive()
    {
        if (cfg == null)
            return;
        App.WindowManager.Close(WindowConst.CarnivalRewardHistoryWindow);
        Manager.ReceiveReward(cfg, recordData.fid, recordData.uid, recordData.mobile);
    }
}
