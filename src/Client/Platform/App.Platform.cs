/*
 * Reads AdManager.Instance anew at each access, so App keeps no copy.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static AdManager AdManager => AdManager.Instance;
}
