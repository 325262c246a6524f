namespace Lumora.Client.Economy;

/// <summary>The blessing icon of a friend room that has not started, with a caption once a day.</summary>
public sealed class BlessIcon : BlessEntry
{
    public override void ShowIcon(bool show)
    {
        base.ShowIcon(show);
        if (!show)
            HideWord();
        else if (App.DateUtils.GetDate() is var today && GameUtils.GetLocalStorage(LocalStorageKey.BlessIconTxt) != today)
        {
            GameUtils.SetLocalStorage(LocalStorageKey.BlessIconTxt, today);
            ShowWord(Json.Parse(BlessMgr.Instance.activityConfig.Text("content", "{}")).Text("gameUITips"));
        }
    }

    public void OnClick()
    {
        HideWord();
        OpenChooser("0");
    }
}
