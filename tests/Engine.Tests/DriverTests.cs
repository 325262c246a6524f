/*
 * Runs text scripts through a Driver against a small game and checks both their effects and their
 * error messages. Begin builds the screen, and builds it anew whenever a script restarts the game;
 * the constructor starts the game before each test. Pictures and tree dumps go to a temporary
 * folder that Dispose removes after the game.
 */
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

public sealed class DriverTests : IDisposable
{
    readonly DrivenGame game = new(Path.Combine(TemplateTests.Root(), "assets"), Begin);
    readonly string folder = Directory.CreateTempSubdirectory("drive").FullName;

    public DriverTests() => game.Start();

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A field, a button that answers after half a second, a list, and a sheet that covers the second button.</summary>
    static void Begin(Stage stage)
    {
        var canvas = new SceneObject("Canvas").AddComponent<Canvas>().Transform;
        // Places a widget under the canvas. Creation order matters, since a later widget lies over
        // an earlier one at the same place.
        T Add<T>(string name, float x, float y, float width, float height)
            where T : Component, new()
        {
            var o = new SceneObject(name, canvas);
            (o.Transform.AnchoredPosition, o.Transform.SizeDelta) = (new(x, y), new(width, height));
            return o.AddComponent<T>();
        }
        var field = Add<TextInput>("field", 0, 200, 300, 52);
        // The stored name is read on each build, which is how a script can see after a restart
        // that the click saved it.
        field.Value = stage.Single<Preferences>().GetString("name", "old");
        var greeting = Add<Text>("greeting", 0, 100, 400, 40);
        var button = Add<Button>("greetBtn", 0, 0, 200, 60);
        button.Caption = "打招呼";
        // The answer comes half a second after the click, so an expect step that follows at once
        // has to wait for it. The field is read when the timer fires, not when the button is
        // clicked.
        button.OnClick.AddListener(() =>
            button.InvokeLater(
                () =>
                {
                    greeting.Value = $"你好，{field.Value}！";
                    stage.Single<Preferences>().SetString("name", field.Value);
                },
                0.5f
            )
        );
        Add<Button>("covered", 0, -100, 200, 60);
        // At 300 by 80 on the same centre, the sheet hides the whole 200 by 60 button made just
        // before it, so a click there must be refused.
        Add<Image>("sheet", 0, -100, 300, 80);
        var list = Add<ScrollView>("list", 400, 0, 200, 200);
        // Content of 1000 in a view of 200 leaves 800 to scroll.
        list.Content.Height = 1000;
        // Two rows share a name so that row#2 has to pick by order; only the second has a text,
        // and row#3 does not exist.
        new SceneObject("row", list.Content);
        new SceneObject("row", list.Content).AddComponent<Text>().Value = "second";
    }

    [Fact]
    public void A_script_writes_clicks_waits_drags_and_starts_again()
    {
        // The typed text holds a space, so a step takes the rest of its line as one value. The
        // button is addressed once by name and once by caption. After the restart the field must
        // show the typed name and not "old", which proves it came from the preferences.
        new Driver(game).Run(
            $"""
            # the field keeps what was stored
            wait field
            type field 荔湾 阿梅
            click greetBtn
            expect greeting 你好，荔湾 阿梅！
            click 打招呼
            drag list 0,-120
            picture {folder}/a.png
            tree {folder}/tree.json
            restart
            expect Canvas/field 荔湾 阿梅
            gone nobody 1
            expect list/row#2 second
            gone row#3 1
            """
        );
        Assert.Contains("\"greetBtn\"", File.ReadAllText(Path.Combine(folder, "tree.json")));
        Assert.True(new FileInfo(Path.Combine(folder, "a.png")).Length > 1000);
        Assert.Empty(game.Log.Errors);
    }

    [Theory]
    [InlineData("wait greetBtm 0.1", "greetBtn")]
    [InlineData("click covered", "sheet\" lies on top")]
    [InlineData("expect greetBtn 再见", "it shows \"打招呼\"")]
    [InlineData("jump high", "no step \"jump\"")]
    [InlineData("server {}", "no server")]
    public void The_first_step_that_fails_says_its_line_and_why(string step, string reason)
    {
        var fault = Assert.Throws<DriveException>(() => new Driver(game).Run($"wait field\n\n{step}\nclick nothing", "play.txt"));
        Assert.StartsWith($"play.txt(3): {step}: ", fault.Message);
        Assert.Contains(reason, fault.Message);
    }

    [Fact]
    public void A_drag_moves_a_list()
    {
        new Driver(game).Run("drag list 0,-120");
        // A drag of 120 downwards in the script's sign raises the content; the bound of 80 leaves
        // room for a part of the way that does not scroll.
        Assert.True(game.Stage.Find("list")!.GetComponent<ScrollView>()!.Content.AnchoredPosition.Y > 80);
    }
}
