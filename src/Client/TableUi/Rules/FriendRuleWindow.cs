using System.Numerics;

namespace Lumora.Client.TableUi;

/// <summary>Shows the rules of a friend room on the form that created it, read-only.</summary>
public sealed class FriendRuleWindow : BaseWindow
{
    public Template createRoomScrollPartTemplate = null!;
    public Transform scrollerRect = null!,
        viewportRect = null!;

    CreateRoomScrollPart? scrollPart;

    /// <param name="data">A room's rules and patterns as JSON texts and its game type; anything else shows the current room.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var room = TableNow.Model?.homeInfo;
        var (rules, fans, type) = data is [string ruleText, string fanText, int category]
            ? (ruleText, fanText, category)
            : (room?.HomeConfig, room?.HomeFanConfig, room?.Category ?? 0);

        scrollPart?.Object.Destroy();
        scrollPart = createRoomScrollPartTemplate.Instantiate<CreateRoomScrollPart>(scrollerRect);
        scrollPart.Init((GameType)type, 0, true);
        scrollPart.ResetByConfig(Json.Parse(rules), Json.Parse(fans));
        scrollPart.SetTouchable(false);
        scrollerRect.Height = Math.Max(scrollPart.GetHeight(), viewportRect.Height);
        scrollerRect.AnchoredPosition = Vector2.Zero;
    }
}
