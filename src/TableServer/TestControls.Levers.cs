/*
 * Finds levers by reflection: non-public instance methods marked with LeverAttribute become
 * handlers under the attribute's name, and the same attribute supplies the usage and help text.
 * Pull checks a command's name and keys against that table before it runs the handler. The levers
 * of this class run on the caller's thread and mostly pass their arguments to a typed overload,
 * which posts the change to the loop. Those of a feature are wrapped so that the whole handler
 * runs on the loop inside a database transaction.
 */
using System.Reflection;
using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>Levers: the test controls as named JSON commands, which scripts use.</summary>
public sealed partial class TestControls
{
    /// <summary>
    /// The attribute is kept beside its handler so that Pull can check a command's keys and quote
    /// the usage in its error.
    /// </summary>
    readonly Dictionary<string, (LeverAttribute Lever, Action<LeverCommand> Handler)> levers = [];

    /// <summary>All levers, for the help page.</summary>
    public static string Levers =>
        string.Join(
            '\n',
            typeof(TestControls)
                .Assembly.GetTypes()
                .SelectMany(MarkedMethods)
                .OrderBy(marked => marked.Lever.Name, StringComparer.Ordinal)
                .Select(marked => $"{marked.Lever.Usage, -30} {marked.Lever.Help.Replace("\n", "\n" + new string(' ', 31))}")
        );

    /// <summary>
    /// Runs a lever by its name: { "lever": "fail", "path": "login/game-login", "fault": "Silent", "times": 1 }.
    /// Where a command names no "uid", it means the player who signed in last.
    /// </summary>
    public void Pull(JsonObject command)
    {
        // The default player is fixed here, before anything is posted, so a later sign-in does not
        // redirect the command.
        var arguments = new LeverCommand(command, LastPlayer);
        var name = arguments.Text("lever");
        if (!levers.TryGetValue(name, out var found))
            throw new ArgumentException($"There is no lever \"{name}\".");
        // When the lever takes all keys, FirstOrDefault gives a default pair whose Key is null,
        // and the pattern does not match. Without this check a misspelt "times" would count as
        // absent, and "fail" would go on without end.
        if (command.FirstOrDefault(argument => !found.Lever.Takes(argument.Key)).Key is { } unknown)
            throw new ArgumentException($"This lever takes no \"{unknown}\": {found.Lever.Usage}");
        found.Handler(arguments);
    }

    /// <summary>Adds the levers of a feature. They run on the loop, like the rest of it.</summary>
    internal void AddLevers(IFeature feature) =>
        AddLevers(feature, handler => command => Do(() => server.Database.InTransaction(() => handler(command))));

    /// <summary>
    /// The wrapper decides where errors surface: a handler passed through unchanged throws out of
    /// Pull, while one that is posted runs after Pull has handed it over.
    /// </summary>
    void AddLevers(object owner, Func<Action<LeverCommand>, Action<LeverCommand>> wrap)
    {
        // CreateDelegate binds the method to the owner and throws unless its signature fits
        // Action<LeverCommand>. A name that is already taken throws in Add.
        foreach (var (method, lever) in MarkedMethods(owner.GetType()))
            levers.Add(lever.Name, (lever, wrap(method.CreateDelegate<Action<LeverCommand>>(owner))));
    }

    /// <summary>
    /// DeclaredOnly leaves out inherited methods, and public or static ones are not searched, so a
    /// lever must be a non-public instance method of the owner's own class.
    /// </summary>
    static IEnumerable<(MethodInfo Method, LeverAttribute Lever)> MarkedMethods(Type type) =>
        from method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        let lever = method.GetCustomAttribute<LeverAttribute>()
        where lever != null
        select (method, lever);

    /// <summary>
    /// Only the delay in the path's entry changes; a fault or canned answer set earlier stays.
    /// </summary>
    [Lever("delay path ms", "answers an HTTP path later; 0 ends it. The path * stands for all others")]
    void Delay(LeverCommand command) => Delay(command.Text("path"), command.Number("ms"));

    /// <summary>
    /// With "times": 2 on a path, Intercept counts 2, 1, 0 and then answers normally. Without it
    /// the count is int.MaxValue, which is not counted down.
    /// </summary>
    [Lever(
        "fail path fault [times] [code]",
        "lets the next answers of a path fail: silent, broken (status 500), refused (with the code) or none"
    )]
    void Fail(LeverCommand command) =>
        Fail(command.Text("path"), command.Choice<PathFault>("fault"), (int?)command["times"] ?? int.MaxValue, (int?)command["code"] ?? 1);

    [Lever("answer path [answer]", "gives a path this answer, or its own again")]
    void Answer(LeverCommand command) => Answer(command.Text("path"), command["answer"]);

    [Lever("close", "breaks the player's connection")]
    void Close(LeverCommand command) => Close(command.Uid);

    [Lever("silence [on]", "sends nothing more through the player's connection")]
    void Silence(LeverCommand command) => Silence(command.Uid, command.Flag("on"));

    [Lever("ticks [on]", "whether heart-beats are answered")]
    void AnswerTicks(LeverCommand command) => AnswerTicks(command.Flag("on"));

    /// <summary>
    /// A missing "status" becomes null, the value that accepts connections again.
    /// </summary>
    [Lever("refuse [status]", "refuses new connections with an HTTP status, or accepts them again")]
    void RefuseConnections(LeverCommand command) => RefuseConnections((int?)command["status"]);

    /// <summary>
    /// The text is parsed into a message before anything is posted, so a malformed one throws out
    /// of Pull.
    /// </summary>
    [Lever("push message", "sends the player a protocol message")]
    void Push(LeverCommand command) => Push(command.Uid, command.Required("message").ToJsonString());

    [Lever("ask message", "handles a protocol message as if the player had sent it")]
    void Ask(LeverCommand command) => Ask(command.Uid, command.Required("message").ToJsonString());

    [Lever("disk [full]", "lets all writes fail as on a full disk")]
    void FillDisk(LeverCommand command)
    {
        // The flag is read before posting, so only the assignment waits for the loop. A false flag
        // sets the hook to null, which ends the fault.
        Action? fault = command.Flag("full") ? () => throw new IOException("The disk is full.") : null;
        Do(() => server.Database.BeforeWrite = fault);
    }

    /// <summary>
    /// This goes straight to the loop's SetClock without being posted; a loop that does not
    /// override it throws NotSupportedException.
    /// </summary>
    [Lever("clock time", "sets the server's clock, in Unix milliseconds")]
    void SetClock(LeverCommand command) => SetClock(command.Long("time"));

    /// <summary>
    /// The amount is the new balance, not a change: with 300 in the account, 500 settles a
    /// difference of +200, worked out on the loop.
    /// </summary>
    [Lever("balance currency amount", "sets a balance: coin, bean, diamond or ticket")]
    void SetBalance(LeverCommand command) => SetBalance(command.Uid, command.Choice<Currency>("currency"), command.Long("amount"));

    /// <summary>
    /// Missing hands give an empty list, and a null hand becomes an empty string so that later
    /// hands keep their index for "dealer". Deal reads all tiles before it posts, so bad notation
    /// throws out of Pull.
    /// </summary>
    [Lever(
        "deal [hands] [draws] [replacements] [dealer] [short]",
        """

            lays the wall of the player's next round, with tiles written as "123m 456p 789s 5z 1f":
            characters, dots, bamboo, honours from east (1) to white (7), flowers. "hands" is a list
            that begins with the player's, and "dealer" an index into it. All other tiles are random,
            also a dealer's fourteenth. If "short", the wall ends after the named draws
            """
    )]
    void Deal(LeverCommand command) =>
        Deal(
            command.Uid,
            [.. command["hands"]?.AsArray().Select(hand => (string?)hand ?? "") ?? []],
            (string?)command["draws"] ?? "",
            (string?)command["replacements"] ?? "",
            (int?)command["dealer"] ?? 0,
            command.Flag("short", otherwise: false)
        );

    /// <summary>
    /// Sends a match request, then asks for the player's table info 3500 ms later, when robots
    /// should have filled the seats.
    /// </summary>
    [Lever("seat room", "seats the player in a coin room, by its server id")]
    void Seat(LeverCommand command) => Seat(command.Uid, command.Number("room"));

    [Lever("note key [value]", "sets a note of the player's account, such as verifyState")]
    void SetNote(LeverCommand command) => SetNote(command.Uid, command.Text("key"), command["value"]);

    [Lever("configure name rows", "replaces a configuration and tells everybody")]
    void Configure(LeverCommand command) => Configure(command.Text("name"), command.Required("rows").AsArray());

    /// <summary>
    /// Text is called inside the posted job, so an error in reading "order" arises on the loop and
    /// not in Pull.
    /// </summary>
    [Lever("lobby-icons order", "ranks the icons at the lobby's left edge from the next login on: \"6:1,7:2\" (id:rank)")]
    void RankIcons(LeverCommand command) => Do(() => server.Configurations.Login["fc"]!["hallLeftBtnSort"] = command.Text("order"));

    /// <summary>
    /// The command is unused, but the parameter must stay for the delegate to bind.
    /// </summary>
    [Lever("older-lobby", "gives the next logins the older lobby")]
    void ShowOlderLobby(LeverCommand _) => Do(() => server.Configurations.Login["sw"]!["newLobby"] = 0);

    /// <summary>
    /// Without "text" the notice is removed, whatever "maintenance" says.
    /// </summary>
    [Lever(
        "notice [text] [maintenance]",
        "puts a notice into the server list, or removes it; one of maintenance stops the clients that read it"
    )]
    void SetNotice(LeverCommand command) => SetNotice((string?)command["text"], command.Flag("maintenance", otherwise: false));
}
