using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The line of text above the local hand: a guest waits for the owner to start, or what the rules say now.</summary>
public sealed class TableBanner : OverlayElement
{
    const float Place = 95;

    public Text startTipsLabel = null!;

    /// <summary>The rules' own text stays until they hide it.</summary>
    bool startTipsOnUse;

    /// <summary>Tells a guest that only the owner's start is missing.</summary>
    public void CheckShowStartTips()
    {
        if (startTipsOnUse)
            return;
        var waits = false;
        if (IsFriendRoom && !GameUtils.GetIsHomeOwner() && Model is { homeInfo.Status: (int)HomeStatus.Uninit } table)
        {
            var seated = GameUtils.GetDirectionArray().Select(table.GetPlayerInfoByDirection).OfType<Bean_Stage_PlayerInfo>().ToArray();
            waits = seated.Length >= 2 && seated.All(player => player.Status == (int)PlayerStatus.PlayerStatusReady);
        }
        Object.SetActive(waits);
        if (waits)
            startTipsLabel.Value = $"等待房主 {HighlightedOnDark($" [{Text.Literal(WaitingRoom.GetOwnerName())}]")} 开始游戏";
    }

    /// <param name="text">What the rules say.</param>
    /// <param name="pos">How much higher than usual.</param>
    public void ShowStartTips(string text, float pos)
    {
        startTipsOnUse = true;
        MoveTo(pos + (App.DeviceManager.GetIsLongDevice() ? BaseHandView.ExtraHeightForLongDevice : 0));
        Object.SetActive(true);
        startTipsLabel.Value = text;
    }

    public void HideStartTips()
    {
        MoveTo(0);
        Object.SetActive(false);
        startTipsOnUse = false;
    }

    void MoveTo(float higher) => Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = higher + Place + Transform.Height / 2 };
}
