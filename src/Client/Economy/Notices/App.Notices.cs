/*
 * Gives shorter access to the two notice singletons through App.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static NoticeManager NoticeManager => NoticeManager.Instance;
    public static RunMsgManager RunMsgManager => RunMsgManager.Instance;
}
