using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The banner above the local hand: it tells a guest to wait for the owner, or shows a text of the Sichuan rules.</summary>
public sealed class TableBanner : OverlayElement
{
    const float BottomEdge = 95,
        FadeTime = 0.12f;

    public Text startTipsLabel = null!;

    /// <summary>The rules show their text, which stays until they hide it.</summary>
    bool startTipsOnUse;

    bool isShown;

    /// <summary>
    /// Tells a guest when all are ready and only the owner's start is missing. The rules' text makes room for the auto-play panel.
    /// </summary>
    public override void Refresh()
    {
        if (startTipsOnUse)
        {
            Show(!Overlay.autoPlay.IsOn);
            return;
        }
        var waits = false;
        if (IsFriendRoom && !GameUtils.GetIsHomeOwner() && Model is { homeInfo.Status: (int)HomeStatus.Uninit } table)
        {
            var seated = GameUtils.GetDirectionArray().Select(table.GetPlayerInfoByDirection).OfType<Bean_Stage_PlayerInfo>().ToArray();
            waits = seated.Length >= 2 && seated.All(player => player.Status == (int)PlayerStatus.PlayerStatusReady);
        }
        Show(waits);
        if (!waits)
            return;
        MoveTo(0);
        startTipsLabel.Value = $"等待房主 {HighlightedOnDark($" [{Text.Literal(WaitingRoom.GetOwnerName())}]")} 开始游戏";
    }

    /// <param name="text">The rules' text.</param>
    /// <param name="pos">How much higher than usual.</param>
    public void ShowStartTips(string text, float pos)
    {
        startTipsOnUse = true;
        MoveTo(pos + (App.DeviceManager.GetIsLongDevice() ? BaseHandView.ExtraHeightForLongDevice : 0));
        startTipsLabel.Value = text;
        Refresh();
    }

    public void HideStartTips()
    {
        startTipsOnUse = false;
        Show(false);
    }

    /// <summary>Fades in, or out where it stands.</summary>
    void Show(bool shown)
    {
        if (shown == isShown)
            return;
        isShown = shown;
        ClearSequences();
        Object.SetActive(true);
        var sheet = Object.GetComponent<CanvasGroup>() ?? Object.AddComponent<CanvasGroup>();
        sheet.Alpha = shown ? 0 : 1;
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(sheet, shown ? 1 : 0, FadeTime)).Set(() => Object.SetActive(isShown)));
    }

    void MoveTo(float higher) =>
        Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = higher + BottomEdge + Transform.Height / 2 };
}
