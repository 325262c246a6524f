namespace Lumora.Client.Lobby;

/// <summary>A portrait, enlarged. Argument 0: its picture, or none for the default one.</summary>
public sealed class BigAvatarWindow : BaseWindow
{
    public AsyncImage Avatar = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Avatar.Texture = Args(data).Optional<Texture>(0);
    }
}
