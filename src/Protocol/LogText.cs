using Google.Protobuf;

namespace Protocol;

/// <summary>A message's text for the log, with secrets, phone numbers and player locations masked.</summary>
public static class LogText
{
    static readonly HashSet<string> secrets = new(StringComparer.OrdinalIgnoreCase)
    {
        "validInfo",
        "session",
        "accessKeySecret",
        "securityToken",
        "phoneNum",
        "phoneCode",
        "position",
    };

    public static string Of(IMessage message) => MessageJson.Format(message, secrets.Contains);
}
