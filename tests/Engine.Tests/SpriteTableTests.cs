/*
 * Checks how ArtLibrary reads a folder of sprite drawings and JSON tables. The constructor copies
 * the real art, fonts and table into a temporary folder, each test adds its own files there
 * through Given, and only then is the library built, since it reads the tables while it is
 * constructed. One test expects the new names to resolve, the other expects the constructor to
 * throw. xUnit makes a new instance for each case, so no case sees another's files, and Dispose
 * deletes the copy.
 */
using Lumora.Engine.Art;

namespace Lumora.Engine.Tests;

/// <summary>A feature adds art by adding files to a copy of the real art.</summary>
public sealed class SpriteTableTests : IDisposable
{
    const string Square = """<svg viewBox="0 0 40 40"><rect width="40" height="40"/></svg>""";

    readonly string assets = Directory.CreateTempSubdirectory("art").FullName;

    public SpriteTableTests()
    {
        var real = Path.Combine(ArtTests.Root(), "assets");
        AssetsCopy.Make(real, assets, "art", "fonts", "table");
    }

    public void Dispose() => Directory.Delete(assets, recursive: true);

    [Fact]
    public void New_files_are_found_and_may_use_what_other_tables_define()
    {
        Given("extra/extra-box.svg", Square);
        Given("extra/pieces.json", """{ "extra-box": { "slice": [1, 2, 3, 4] } }""");
        // The scaled sprite refers to a drawing in another folder, and the wildcard serves
        // extra-3. Two frames are numbered from zero, so extra_1 exists and extra_2 is the one
        // name missing.
        Given(
            "sprites/a.json",
            """
            {
              "sprites": { "extra-wide": "scaled|extra-box|90|30", "extra-*": "=heap-*/coin-bag" },
              "digits": { "extra_digit": "text|*" },
              "frames": { "extra": [2, "flash|ring|gold-400"] },
            }
            """
        );
        // Assert.Fail receives the errors that the library reports, so a reported error fails the
        // test at once.
        using var art = new ArtLibrary(assets, Assert.Fail);
        Assert.Equal(3, art.Get("extra-box").Slice.Right);
        Assert.Equal(90, art.Get("extra-wide").Size.Width);
        Assert.Equal(["extra_2"], art.MissingAmong(["extra-3", "extra_digit万", "extra_1", "extra_2"]));
    }

    [Theory]
    [InlineData("sprites/extra.json", """{ "sprites": { "jinbi": "clear" } }""", "jinbi", "sprites/common.json")]
    [InlineData("sprites/extra.json", """{ "sprites": { "tile/*": "clear" } }""", "tile/*", "sprites/common.json")]
    [InlineData("sprites/extra.json", """{ "sprites": { "win_score7": "clear" } }""", "win_score7", "sprites/common.json")]
    [InlineData("sprites/extra.json", """{ "sprites": { "well": "clear" } }""", "well", "kit/well.svg")]
    [InlineData("sprites/extra.json", """{ "sprites": { "again": "clear", "again": "clear" } }""", "again", "extra.json")]
    [InlineData("sprites/extra.json", """{ "recipes": { "clear": {} } }""", "clear", "sprites/recipes.json")]
    [InlineData("sprites/extra.json", """{ "no-section": "clear" }""", "no-section", "sprites")]
    [InlineData("extra/well.svg", Square, "well", "kit/well.svg")]
    [InlineData("extra/pieces.json", """{ "well": {} }""", "well", "extra")]
    public void A_name_defined_twice_or_in_the_wrong_place_is_an_error(string file, string content, string name, string hint)
    {
        Given(file, content);
        var error = Assert.Throws<InvalidDataException>(() => new ArtLibrary(assets, Assert.Fail));
        // The message has to name the added file without its folder, the offending name, and a
        // hint, such as the place of the earlier definition.
        Assert.All([Path.GetFileName(file), name, hint], word => Assert.Contains(word, error.Message));
    }

    void Given(string file, string content)
    {
        var path = Path.Combine(assets, "art", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }
}
