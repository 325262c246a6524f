/*
 * Checks the pattern table, Pattern.All, against what relies on it: the pattern numbers on the
 * room forms, the names in the two patterns.json files of the art folders, and the YakuType
 * numbers used in code. The comparisons run on static tables and files, and only the log test
 * starts a Game. The name test gathers its mismatches in a list before it asserts, so one run
 * reports them together.
 */
using System.Text.Json;
using Lumora.TableServer;
using Lumora.TableServer.Rules;

namespace Lumora.Client.Tests.Lobby;

/// <summary>The table of patterns against what players see of it: room forms and the names over the table.</summary>
public sealed class PatternTests
{
    /// <summary>One figure or spelling for patterns that differ only by the game.</summary>
    static readonly Dictionary<string, string> twins = new()
    {
        ["13幺"] = "十三幺",
        ["七对"] = "七小对",
        ["将七对"] = "将对",
        ["混幺九七小对"] = "混幺九",
        ["清幺九七小对"] = "清幺九",
    };

    [Fact]
    public void Every_room_form_offers_the_patterns_that_its_game_plays()
    {
        foreach (var type in GameRules.Playable)
        {
            // Entries of other kinds and numbers below 1 are left out. Both sides are sorted, so
            // their order is free, but a number listed twice still fails. A type without a layout
            // gives null and passes through the "!= false" below.
            var onForm = RoomLayouts.Of(type)?.OfType<int>().Where(entry => entry > 0).Order().ToArray();
            Assert.True(
                onForm?.SequenceEqual(GameRules.OfferedFans((int)type).Order()) != false,
                $"type {type}: {string.Join(' ', onForm ?? [])}"
            );
        }
    }

    [Fact]
    public void Every_pattern_is_shown_by_its_name()
    {
        var titles = Read("clips", "skins");
        var pictures = Read("sprites", "sprites");
        var wrong = new List<string>();
        foreach (var pattern in Pattern.All)
        {
            // Either spelling will do: 13幺 may be written 十三幺. A title that the file lacks gives
            // null, which is in neither place of this array, so it is reported too.
            string[] names = [pattern.Name, twins.GetValueOrDefault(pattern.Name, "")];
            if (pattern.Title != "" && !names.Contains(titles.GetValueOrDefault(pattern.Title)?.Split('/')[1]))
                wrong.Add($"clips/patterns.json does not write {pattern.Name} on {pattern.Title}");
            if (pattern.Picture != "" && !names.Contains(pictures.GetValueOrDefault(pattern.Picture)?.Split('|')[1]))
                wrong.Add($"sprites/patterns.json does not write {pattern.Name} on {pattern.Picture}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // Whoever wins sees the name over the table. Kongs have effects of their own.
        var nameless = Pattern.All.Where(pattern => pattern.Values.Count > 0 && pattern.Title == "");
        // The order counts as well: these two must stand in the table in this sequence.
        Assert.Equal(["双明杠", "双暗杠"], nameless.Select(pattern => pattern.Name));
    }

    [Fact]
    public void Every_number_that_the_code_names_has_a_row() =>
        Assert.All(
            Enum.GetValues<YakuType>().Where(type => type is > YakuType.None and < YakuType.Duanyaojiu),
            type => Assert.NotNull(Pattern.Find((int)type))
        );

    [Fact]
    public void A_pattern_without_a_row_is_an_error_in_the_log()
    {
        using var game = new Game();
        var missing = YakuType.Duanyaojiu - 1; // no row will ever come near the client's own numbers
        game.Expect($"patterns.txt has no row {(int)missing}");
        Assert.Equal("", GameView.GetEndImgSource(missing));
        Assert.Equal("", GameView.GetEndImgSource(YakuType.JiHu));
    }

    static Dictionary<string, string> Read(string folder, string part)
    {
        var file = Path.Combine(new ServerOptions().Assets, "..", "art", folder, "patterns.json");
        using var json = JsonDocument.Parse(
            File.ReadAllText(file),
            new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true }
        );
        // The values become strings here because the document is disposed on return. A key that
        // occurs twice makes ToDictionary throw.
        return json.RootElement.GetProperty(part).EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.ToString());
    }
}
