namespace Lumora.Engine.World;

/// <summary>The room that belongs to a kind of desk. It can be shown without the desk.</summary>
public sealed class RoomModel : WorldModel
{
    DeskKind kind;

    public DeskKind Kind
    {
        get => kind;
        set => Set(ref kind, value);
    }

    internal override void Gather(ModelGroup group, WorldFrame frame) => frame.Room = kind;
}
