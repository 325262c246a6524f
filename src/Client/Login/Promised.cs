// What other features already call here. Each class leaves this file when it is built.
namespace Lumora.Client.Login;

public enum GameLegelType { UserLegal, PrivateLegal, Logout, PayLegal, AgeTips }

public static class AndroidVersionManager
{
    public const string GET_VERSION_INFO = "GET_VERSION_INFO";
    public static void checkoutUpdate() => App.MessageCenter.Dispatch(GET_VERSION_INFO);
}
