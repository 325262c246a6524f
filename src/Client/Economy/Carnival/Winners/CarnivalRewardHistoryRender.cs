namespace Lumora.Client.Economy;

/// <summary>A winner's row in plain text: position, id, name and prize.</summary>
public class CarnivalRewardHistoryRender : BaseScrollerListRender
{
    public Text index = null!,
        uid = null!,
        nickName = null!,
        des = null!;

    protected CarnivalRewardListData Entry => (CarnivalRewardListData)data!;

    public override void DataChanged()
    {
        index.Value = $"{Entry.index}";
        uid.Value = Entry.ShownUid;
        nickName.Value = Entry.ShownName;
        des.Value = Entry.des;
    }
}
