namespace Lumora.Client.TableUi;

/// <summary>The rules button of a friend room.</summary>
public partial class GameUIView
{
    public SceneObject? ruleBtn;

    // A guest has never opened the form, so its configurations may still have to be loaded.
    void OnShowRule() =>
        GameUtils.GetRuleConfig(() =>
        {
            if (TableNow.Model?.homeInfo != null)
                App.WindowManager.Open(WindowConst.FriendRule);
        });
}
