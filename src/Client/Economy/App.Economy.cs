/*
 * Gives the economy managers short names on App: three are looked up through Own, three are
 * forwarded from their own Instance.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static AlmsMgr AlmsMgr => Own<AlmsMgr>();
    public static FreeGoldMgr FreeGoldMgr => Own<FreeGoldMgr>();
    public static FirePowerMgr FirePowerMgr => Own<FirePowerMgr>();
    public static BagManager BagManager => BagManager.Instance;
    public static HyManager HyManager => HyManager.Instance;
    public static TicketMgr TicketMgr => TicketMgr.Instance;
}
