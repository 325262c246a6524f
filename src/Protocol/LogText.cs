using System.Text.RegularExpressions;
using Google.Protobuf;

namespace Protocol;

/// <summary>
/// The text of a message as a log may show it. Messages carry login secrets in plain fields, and their own text
/// must stay whole for those who parse it; so every log line takes its text from here.
/// </summary>
public static partial class LogText
{
    public static string Of(IMessage message) => Secret().Replace(message.ToString()!, "\"$1\": \"***\"");

    [GeneratedRegex(
        """
            "(validInfo|session|accessKeyId|accessKeySecret|securityToken)": "(?:[^"\\]|\\.)*"
            """,
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Secret();
}
