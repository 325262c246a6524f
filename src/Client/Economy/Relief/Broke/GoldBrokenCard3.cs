namespace Lumora.Client.Economy;

/// <summary>The larger offer: enough to stay in the room for a while.</summary>
public sealed class GoldBrokenCard3 : GoldBrokenCard2
{
    protected override long Target(BeanHomeDetail room, int reserve) => Math.Max(room.minEnterCoin * reserve, room.maxEnterCoin / 2);

    protected override bool NamesRoom(bool forBeans) => !forBeans;
}
