namespace Lumora.Client.Login;

/// <summary>Turns the escaped line breaks of a notice into real ones.</summary>
static class NoticeText
{
    public static string Lines(string text) => text.Replace(@"\r\n", "\n").Replace(@"\n", "\n");
}
