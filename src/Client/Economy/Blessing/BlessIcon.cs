/*
 * Shows the icon and lends its caption to the table's notices. ShowIcon queues the caption, hiding
 * withdraws it and a click dismisses it. The date is stored only through the seen callback, so a
 * caption withdrawn before that can be queued again the same day.
 */
namespace Lumora.Client.Economy;

/// <summary>The blessing icon of a friend room that has not started, with a caption once a day.</summary>
public sealed class BlessIcon : BlessEntry
{
    const float CaptionTime = 5;

    TableNotices Notices => Object.GetComponentInParents<GameUIView>()!.notices;

    public override void ShowIcon(bool show)
    {
        base.ShowIcon(show);
        if (!show)
            Notices.Withdraw(wordObj!);
        else if (
            App.DateUtils.GetDate() is var today
            && GameUtils.GetLocalStorage(LocalStorageKey.BlessIconTxt) != today
            && !Notices.Has(wordObj!)
        )
        {
            // The content is JSON held in a string; the default "{}" parses to an object without a
            // caption.
            word!.Value = Json.Parse(BlessMgr.Instance.activityConfig.Text("content", "{}")).Text("gameUITips");
            if (word.Value != "")
                Notices.Add(
                    wordObj!,
                    NoticeRank.Tip,
                    CaptionTime,
                    wordObj!.SetActive,
                    seen: () => GameUtils.SetLocalStorage(LocalStorageKey.BlessIconTxt, today)
                );
        }
    }

    public void OnClick()
    {
        Notices.Dismiss(wordObj!);
        OpenChooser(inPlay: false);
    }
}
