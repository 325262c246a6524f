/*
 * Gives the welfare singletons a short name on App.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static SignManager SignManager => SignManager.Instance;
    public static AppGuideManager AppGuideManager => AppGuideManager.Instance;
}
