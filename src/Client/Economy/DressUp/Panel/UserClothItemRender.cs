namespace Lumora.Client.Economy;

/// <summary>One item in the dress-up panel's list, marked as worn (<see cref="flag0"/>) or locked (<see cref="flag1"/>).</summary>
public sealed class UserClothItemRender : BaseScrollerListRender
{
    public ClothIcon icon = null!;
    public Text title = null!;
    public SceneObject flag0 = null!,
        flag1 = null!,
        chooseFlag = null!;

    public override void DataChanged()
    {
        var item = (UserClothItemData)data!;
        icon.Show(item);
        title.Value = item.name;
        flag0.SetActive(item.isUse);
        flag1.SetActive(!item.canUse && !item.isUse);
        chooseFlag.SetActive(item.choose);
    }

    public void OnSelect() => App.MessageCenter.Dispatch(EventConst.SelectClothItem, data);
}
