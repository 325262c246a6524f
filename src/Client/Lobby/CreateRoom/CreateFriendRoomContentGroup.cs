namespace Lumora.Client.Lobby;

/// <summary>Holds the forms of the create window: each is built when its tab is first chosen, and one is shown.</summary>
public sealed class CreateFriendRoomContentGroup : Component
{
    public Template createRoomScrollPartTemplate = null!;

    readonly Dictionary<GameType, CreateRoomScrollPart> scrollParts = [];
    CreateRoomScrollPart? scrollPart;

    Transform scrollerRect => Transform.Parent!;
    Transform viewportRect => scrollerRect.Parent!;

    /// <summary>Shows the form of a game type with the options of its last room. A type without a form changes nothing.</summary>
    public void Init(GameType type)
    {
        GameUtils.creatingGameType = type;
        if (RoomLayouts.Of(type) == null)
            return;
        if (!scrollParts.TryGetValue(type, out scrollPart))
        {
            scrollParts[type] = scrollPart = createRoomScrollPartTemplate.Instantiate<CreateRoomScrollPart>(Transform);
            scrollPart.Init(type, 0, false);
            scrollPart.HeightChanged += FitHeight;
        }
        foreach (var part in scrollParts.Values)
            part.Object.SetActive(part == scrollPart);
        scrollPart.ResetByLastConfig();
        FitHeight();
    }

    [CalledByPatches]
    public CreateRoomScrollPart? GetCur() => scrollPart;

    public void SendMsg(bool data, bool onlyGroup) => scrollPart?.SendMsg(data, onlyGroup);

    public void Reset() => scrollPart?.Reset();

    void FitHeight() => scrollerRect.Height = Math.Max(scrollPart!.GetHeight(), viewportRect.Height);
}
