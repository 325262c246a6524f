/*
 * Builds objects from XML templates and checks the fields, events, places and error messages that
 * result. Given writes a template below a temporary ui folder, and Built writes Window.xml and
 * instantiates it under the canvas that the constructor made. The art comes from the real assets,
 * while the templates come from the temporary folder alone. Shop and SeatView are the components
 * that the XML fills and calls; Shop writes down what reached it, so that tests can compare it.
 * Dispose ends the stage before it deletes the folder.
 */
using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

/// <summary>A folder of template files written by the test, over the real art.</summary>
public sealed class TemplateTests : IDisposable
{
    static readonly string RealAssets = Path.Combine(Root(), "assets");

    readonly string folder = Directory.CreateTempSubdirectory("templates").FullName;
    readonly HeadlessHost host;
    readonly Stage stage;

    public TemplateTests()
    {
        // Given creates no folders, so ui and ui/parts must exist before the first template is
        // written.
        Directory.CreateDirectory(Path.Combine(folder, "ui", "parts"));
        host = new(folder, folder);
        stage = TestStage.Create(host);
        stage.Single<FlatWorld>().Art = new ArtLibrary(RealAssets, stage.Log.Error);
        new SceneObject("canvas").AddComponent<Canvas>();
    }

    public void Dispose()
    {
        stage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Climbs from the folder of the test binaries until it meets the one with Lumora.slnx, so the
    /// tests must run from somewhere below it.
    /// </summary>
    internal static string Root()
    {
        var at = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(at, "Lumora.slnx")))
            at = Path.GetDirectoryName(at)!;
        return at;
    }

    void Given(string key, string xml) => File.WriteAllText(Path.Combine(folder, "ui", key + ".xml"), xml);

    /// <summary>
    /// Each call overwrites Window.xml, which is why faults are expected to name that file.
    /// </summary>
    SceneObject Built(string xml)
    {
        Given("Window", xml);
        return Templates.Instantiate("Window", stage.Find("canvas")!.Transform);
    }

    void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            stage.Frame(0.02f);
            stage.EndFrame();
        }
    }

    enum Seat
    {
        None,
        Front,
        Right,
    }

    /// <summary>
    /// A label that stays unfilled is a fault, while place may be left out and then stays 0.
    /// </summary>
    sealed class SeatView : Component
    {
        public Text label = null!;
        public int place;
    }

    /// <summary>
    /// Its member names are the contract with ShopXml: elements and attributes fill the fields, and
    /// click or changed name the methods. The nullable fields may stay empty, as absent does.
    /// </summary>
    sealed class Shop : Component
    {
        public Button sureBtn = null!;
        public Text? title;
        public Image? absent;
        public SceneObject group = null!;
        public SeatView[] seats = null!;
        public List<Text> words = [];
        public Template itemTemplate = null!;
        public float gapY = 70;
        public Seat seat;
        public string? WhenCreated;
        public List<string> Calls { get; } = [];

        /// <summary>
        /// Reads filled fields inside the hook, so it would throw if the hook ran before they were
        /// set.
        /// </summary>
        protected override void OnCreate() => WhenCreated = $"{sureBtn.Object.Name} {seats.Length} {itemTemplate.Name}";

        void OnSure() => Calls.Add("sure");

        /// <summary>
        /// The template writes "OnTab(2, front)", which gives "tab 2 Front"; "OnTab(7)" leaves the
        /// seat to its default and gives "tab 7 Right".
        /// </summary>
        void OnTab(int index, Seat which = Seat.Right) => Calls.Add($"tab {index} {which}");

        void OnLoud(bool on) => Calls.Add($"loud {on}");

        /// <summary>
        /// Being async, it hands its exception to the returned task and not to the caller, so the
        /// error shows only if the task is watched.
        /// </summary>
        async Task OnSlow()
        {
            await Task.CompletedTask;
            throw new InvalidOperationException("late");
        }
    }

    /// <summary>
    /// Covers the ways to fill a member: attributes for plain values, a name for a single field,
    /// name[index] for an array, list for a List and Template for something to be made later. The
    /// seats start at 1 on purpose, to leave a gap at 0.
    /// </summary>
    const string ShopXml = """
        <Image class="Shop" width="600" height="400" gapY="80" seat="right">
          <Text name="title">  商
             城 </Text>
          <Object name="group">
            <Object name="seats[1]" class="SeatView" place="3"><Text name="label">东</Text></Object>
            <Object name="seats[2]" class="SeatView"><Text name="label">南</Text></Object>
            <Text name="a" list="words"/><Text name="b" list="words"/>
          </Object>
          <Button name="sureBtn" style="primary" click="OnSure"><Text name="sureText">确定</Text></Button>
          <Button name="tab" click="OnTab(2, front)"/>
          <Toggle name="loud" style="switch" changed="OnLoud"/>
          <Button name="slow" click="OnSlow"/>
          <Template name="itemTemplate"><Button name="row" width="100" height="40" click="OnTab(7)"/></Template>
        </Image>
        """;

    [Fact]
    public void Included_files_add_their_children_in_place_in_the_order_of_their_names()
    {
        // The later name is written first, so that the order of writing cannot give the expected
        // result by chance.
        Given("parts/20-late", """<Fragment><Object name="d"/></Fragment>""");
        Given("parts/10-early", """<Fragment><Object name="b"/><Object name="c"/></Fragment>""");
        var window = Built("""<Object><Object name="a"/><Include folder="parts"/><Object name="e"/></Object>""");
        Assert.Equal(
            ["a", "b", "c", "d", "e"],
            Enumerable.Range(0, window.Transform.ChildCount).Select(i => window.Transform.Child(i).Object.Name)
        );
    }

    [Theory]
    [InlineData("nowhere", "<Fragment/>", "no files")]
    [InlineData("parts", "<Object/>", "<Fragment>")]
    [InlineData("parts", """<Fragment><Include folder="parts"/></Fragment>""", "contains itself")]
    [InlineData("parts", "<Fragment><NoSuchWidget/></Fragment>", "included.xml")]
    public void A_faulty_include_is_reported(string included, string content, string expected)
    {
        // The row with "nowhere" leaves this file unused, because its include points to a folder
        // that does not exist.
        Given("parts/included", content);
        Assert.Contains(expected, Assert.ThrowsAny<Exception>(() => Built($"""<Object><Include folder="{included}"/></Object>""")).Message);
    }

    [Fact]
    public void Fields_are_filled_by_name_before_the_creation_hook()
    {
        var shop = Built(ShopXml).GetComponent<Shop>()!;
        // The highest index is 2, so the array has 3 places. The template goes by the name of the
        // element inside it, "row", and not by its field's name.
        Assert.Equal("sureBtn 3 row", shop.WhenCreated);
        // The spaces around each line of the title are dropped, and the line break between them
        // stays.
        Assert.Equal("商\n城", shop.title!.Value);
        Assert.Null(shop.absent);
        Assert.Equal((80f, Seat.Right), (shop.gapY, shop.seat));
        Assert.Null(shop.seats[0]);
        Assert.Equal([("东", 3), ("南", 0)], shop.seats.Skip(1).Select(s => (s.label.Value, s.place)));
        Assert.Equal(["a", "b"], shop.words.Select(w => w.Object.Name));
    }

    [Fact]
    public void Events_reach_methods_with_their_own_values_or_the_events()
    {
        var root = Built(ShopXml);
        var shop = root.GetComponent<Shop>()!;
        Button Of(string name) => root.Transform.Find(name)!.Object.GetComponent<Button>()!;
        Of("sureBtn").OnClick.Invoke();
        Of("tab").OnClick.Invoke();
        ((Toggle)Of("loud")).IsOn = true;
        // The copy is made long after the window, yet its click still finds the method on the
        // Shop.
        shop.itemTemplate.Instantiate<Button>(root.Transform).OnClick.Invoke();
        Assert.Equal(["sure", "tab 2 Front", "loud True", "tab 7 Right"], shop.Calls);
        Of("slow").OnClick.Invoke();
        // The failure of OnSlow is looked for in the log after one frame, and it must be the only
        // error there.
        Frames();
        Assert.Contains("late", Assert.Single(((LogList)host.Log).Errors));
    }

    /// <summary>
    /// The parent is 600 by 400. With right 10 and width 100 the left edge is 600 - 10 - 100 = 490.
    /// From an anchor, x and y lead to the object's middle: -50 from the right edge puts the middle
    /// at 550 and the left edge at 500. An edge or size given beside fill replaces that side of it,
    /// and with no place at all the object is centred.
    /// </summary>
    [Theory]
    [InlineData("left='10' top='20' width='100' height='40'", 10, 20, 100, 40)]
    [InlineData("right='10' bottom='20' width='100' height='40'", 490, 340, 100, 40)]
    [InlineData("left='10' right='30' top='0' height='40'", 10, 0, 560, 40)]
    [InlineData("fill='8 4'", 8, 4, 584, 392)]
    [InlineData("fill='true' bottom='100'", 0, 0, 600, 300)]
    [InlineData("anchor='top right' x='-50' y='-20' width='100' height='40'", 500, 0, 100, 40)]
    [InlineData("width='100' height='40'", 250, 180, 100, 40)]
    [InlineData("fill='true' width='100' left='20'", 20, 0, 100, 400)]
    public void Places_hang_on_edges_or_lead_from_an_anchor(string place, float left, float top, float width, float height)
    {
        var t = Built($"<Object width='600' height='400'><Object name='it' {place}/></Object>").Transform.Find("it")!;
        var corner = t.LocalPosition + new System.Numerics.Vector3(t.Corner, 0);
        // Positions count from the parent's middle with y upwards, so 300 and 200 turn them into
        // distances from its upper left corner. A lower edge at -180 and a height of 40 give a top
        // of 200 + 180 - 40 = 340.
        Assert.Equal((left, top, width, height), (corner.X + 300, 200 - corner.Y - t.Height, t.Width, t.Height));
    }

    [Fact]
    public void Parts_styles_and_repeats_save_words()
    {
        Given(
            "styles",
            """
            <Styles>
              <Button name="wide" width="240" height="{height|64}" Button.style="primary"><Text fontSize="30" fill="8"/></Button>
            </Styles>
            """
        );
        // An empty icon makes the if fail and leaves the image out. The object marked as slot
        // receives the children that the user of the part writes.
        Given(
            "parts/title-bar",
            """<Object height="76"><Text name="title">{title}</Text><Image if="{icon|}" name="icon" sprite="icon/{icon}@light"/><Object name="rest" slot="true" fill="true"/></Object>"""
        );
        var root = Built(
            """
            <Object width="600" height="400">
              <Object use="parts/title-bar" name="bar" title="战绩" width="500"><Text name="more">更多</Text></Object>
              <Button name="big" style="wide"><Text name="bigText">好</Text></Button>
              <Object repeat="1-3" name="row{i}"/>
            </Object>
            """
        ).Transform;
        Assert.Equal("战绩", root.Find("bar/title")!.Object.GetComponent<Text>()!.Value);
        // The width comes from the place of use and the height from the part.
        Assert.Equal((500f, 76f), (root.Find("bar")!.Width, root.Find("bar")!.Height));
        Assert.Null(root.Find("bar/icon"));
        Assert.NotNull(root.Find("bar/rest/more"));
        var words = root.Find("big/bigText")!.Object.GetComponent<Text>()!;
        // The style's Text and the button's own are merged into one child: size 30 and the margin
        // of 8 come from the style, the words from the window. The width is 240 - 2 * 8 = 224.
        Assert.Equal((30f, "好", 224f, 1), (words.FontSize, words.Value, words.Transform.Width, root.Find("big")!.ChildCount));
        Assert.NotNull(root.Find("row3"));
    }

    [Theory]
    [InlineData("<Object>\n<Imge/></Object>", 2, "no component class \"Imge\"", "\"Image\"")]
    [InlineData("<Image spritte='x'/>", 1, "no \"spritte\"", "\"Sprite\"")]
    [InlineData("<Text align='lefft'/>", 1, "Align=\"lefft\"", "\"Left\"")]
    [InlineData("<Object width='wide'/>", 1, "width=\"wide\"", "write a number")]
    [InlineData("<Object>\n<Button click='OnSure'/></Object>", 2, "no class above has a method OnSure", "class=")]
    [InlineData("<Object class='SeatView'>\n<Text name='lable'/></Object>", 1, "nothing fills SeatView.label", "\"lable\"")]
    [InlineData("<Object class='SeatView'>\n<Image name='label'/></Object>", 2, "has no Text", "<Text>")]
    [InlineData("<Object class='SeatView'><Text name='label'/>\n<Text name='label'/></Object>", 2, "stands twice", "rename")]
    [InlineData("<Object>\n{title}</Object>", 1, "nothing gives {title}", "{title|default}")]
    [InlineData("<Object>\n<Object></Object", 2, "", "mend the XML")]
    [InlineData("<Object use='parts/titel'/>", 1, "no part", "choose one of: Window")]
    public void A_fault_names_its_line_and_remedy(string xml, int line, string fault, string remedy)
    {
        var problem = Assert.Throws<TemplateException>(() => Built(xml)).Problems[0];
        Assert.Equal(line, problem.At.Line);
        Assert.EndsWith("Window.xml", problem.At.File);
        Assert.Contains(fault, problem.Fault);
        Assert.Contains(remedy, problem.Remedy);
        // Only the canvas is left, so a failed build leaves no half-made objects behind.
        Assert.Equal(1, stage.ObjectCount);
    }

    [Fact]
    public void A_saved_file_changes_what_stands_and_keeps_what_the_game_set()
    {
        var reload = Templates.Watch();
        var rebuilt = new List<string>();
        reload.Changed += (root, template) => rebuilt.Add(template.Key);
        var root = Built("<Object width='600' height='400'><Text name='a'>一</Text><Text name='b' left='10'>二</Text></Object>").Transform;
        Text Of(string name) => root.Find(name)!.Object.GetComponent<Text>()!;
        // The game now differs from the file here. The reload must keep these words while it still
        // takes the new font size.
        Of("a").Value = "the game's";
        Given(
            "Window",
            "<Object width='600' height='400'>\n<Text name='a' fontSize='40'>一</Text><Text name='b' left='50'>三</Text></Object>"
        );
        reload.Apply();
        Assert.Equal(
            ("the game's", 40f, "三", 50f),
            (Of("a").Value, Of("a").FontSize, Of("b").Value, Of("b").Transform.AnchoredPosition.X)
        );
        Assert.Equal(2, reload.LineOf(Of("a").Object)!.Value.Line);
        // The same elements with other attributes are changed in place, without a rebuild.
        Assert.Empty(rebuilt);
        // One Text fewer is a change of structure, and this one is answered by building the window
        // again, which Changed reports.
        Given("Window", "<Object><Text name='a'/></Object>");
        reload.Apply();
        Assert.Equal(["Window"], rebuilt);
    }
}
