using System.Text.RegularExpressions;

namespace Lumora.Client.Tests.Framework;

/// <summary>Finds texts on the screen that say a word twice by mistake, as a joined text does whose parts both have it.</summary>
static partial class RepeatedWords
{
    /// <summary>Doubled on purpose: a manner of speaking, a pattern's name, or two words that meet.</summary>
    const string Meant =
        "碰碰 将将 坎坎 对对 节节 看看 想想 试试 选选 坐坐 换换 慢慢 谢谢 天天 满满 连连 星星 笨笨 句句 红红 火火 简简 单单 多多 认认 权权 很长很长 房房";

    static readonly HashSet<string> meant = [.. Meant.Split(' ')];

    public static IEnumerable<string> On(Stage stage) =>
        stage.FindComponents<Text>().Select(text => text.Plain).Where(IsDoubled).Distinct();

    static bool IsDoubled(string text) => Doubled().Matches(text).Any(found => !meant.Contains(found.Value));

    [GeneratedRegex(@"([\u4e00-\u9fff]{1,4})\1")]
    private static partial Regex Doubled();
}
