// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.TableUi;

public abstract class GameUIView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.GameUI;
    public void HideOffLineInfo() => NotThereYet.Tell("GameUIView.HideOffLineInfo");
    public void UpdatePartnerCoinInfo() => NotThereYet.Tell("GameUIView.UpdatePartnerCoinInfo");
}

public sealed class FanDesMgr : Singleton<FanDesMgr> { public string GetFanDesById(int fanId) => ""; }
public sealed class ProtectMgr : Singleton<ProtectMgr> { public void Clear() { } }

public enum ChatType { None, ChatTypeText, ChatTypeEmotion, ChatTypeInteractionEmotion, ChatTypeInput, ChatTypePrayEmotion }

public abstract class ActionSelectView : BaseView
{
    public override ViewConst GetViewKey() => ViewConst.ActionSelect;
    public abstract void HideAllBtns();
}
