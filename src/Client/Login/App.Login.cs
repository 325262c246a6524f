/*
 * Forwards to the login singletons, so callers reach them through App.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static MainController MainController => MainController.Instance;
    public static LoginManager LoginManager => LoginManager.Instance;
}
