namespace Lumora.Client.Login;

/// <summary>The button that was pressed, while consent is still awaited.</summary>
public enum LoginType
{
    Unknow,
    WeiXin,
    Guest,
    Apple,
    DOZ,
}
