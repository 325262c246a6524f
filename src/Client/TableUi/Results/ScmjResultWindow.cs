using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The older result of a Sichuan round, where players win though the wall runs out.</summary>
public sealed class ScmjResultWindow : VideoResultWindow
{
    const int SureWinRoom = 20006;

    protected override bool isBaoying => Room?.serverId == SureWinRoom;

    protected override bool MayOffer => true;

    protected override Direction FirstShown(CoinShare own) => Direction.Front;

    /// <summary>This window words the unlimited games' lines as those of 血战到底.</summary>
    protected override List<ResultLine> LinesOf(CoinShare share) => round.Lines(share, (int)GameType.TypeXueZhanDaoDi);
}
