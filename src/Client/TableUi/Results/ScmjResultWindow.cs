using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result of a Sichuan round, where players win though the wall runs out.</summary>
public sealed class ScmjResultWindow : VideoResultWindow
{
    const int SureWinRoom = 20006;

    protected override bool isBaoying => Room?.serverId == SureWinRoom;

    protected override bool MayOffer => true;

    protected override Direction FirstShown(CoinShare own) => Direction.Front;
}
