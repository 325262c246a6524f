using System.Text.RegularExpressions;
using Google.Protobuf;

namespace Protocol;

/// <summary>
/// A message's text for the log, with secrets, phone numbers and player locations masked. <c>ToString</c> itself stays
/// unmasked because the configuration centre parses it.
/// </summary>
public static partial class LogText
{
    public static string Of(IMessage message) => Secret().Replace(message.ToString()!, "\"$1\": \"***\"");

    [GeneratedRegex(
        """
            "(validInfo|session|accessKeySecret|securityToken|phoneNum|phoneCode|position)": "(?:[^"\\]|\\.)*"
            """,
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Secret();
}
