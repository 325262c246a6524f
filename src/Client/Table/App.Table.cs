/*
 * Gives App shortcuts to the table's effect managers; each read asks the manager's Instance, so
 * nothing is stored here.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static AdornManager AdornManager => AdornManager.Instance;
    public static DragonManager DragonManager => DragonManager.Instance;

    [CalledByPatches]
    public static EffectMgr EffectMgr => EffectMgr.Instance;
    public static PartnerActionManager PartnerActionManager => PartnerActionManager.Instance;
}
