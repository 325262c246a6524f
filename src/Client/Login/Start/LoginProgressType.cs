/*
 * Keys the weighted steps of LoginManager, whose list sets their order, not this enum.
 */
namespace Lumora.Client.Login;

public enum LoginProgressType
{
    GetServer,
    UpdateToAppStore,
    CodePatch,
    AssetBundle,
    PreloadAssetBundle,
    CheckAccount,
    Login,
    ConnectSocket,
    GateLogin,
    PlayerInfo,
    GetConfig,
}
