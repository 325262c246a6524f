/*
 * Operates the form for creating a room and checks that its settings reach the room. One step
 * scrolls to an option and clicks it; the others compare the room's stored rules, the rule view
 * and the dealt round with expected values. The rule view is checked against the configuration
 * that the client saved locally when it created a room, so that player must have created one of
 * the same game type.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Lobby;
using Lumora.Client.Table;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Protocol;

namespace Lumora.Tool.Scripts;

/// <summary>Steps for the room form and for the rules that come of it.</summary>
sealed class RoomFormSteps(ScriptClient client)
{
    [Step("option NAME", "drags the room form until NAME is in view, and clicks it")]
    void Option(string name)
    {
        var view = Get("contentRect").Transform;
        var target = Get(name).Transform;
        // The drag begins on the titles, where nothing can be clicked.
        var grip = Stage.Current.Single<FlatWorld>().Size / 2 + new System.Numerics.Vector2(view.Position.X - 480, -view.Position.Y);
        // The offset is measured again before each drag, so the loop follows where the form really
        // is. In a view 600 high the limit is 270: an offset of 200 needs no drag, one of 500
        // does. The margin of 30 keeps the target off the very edge.
        for (var drags = 0; target.Position.Y - view.Position.Y is var off && MathF.Abs(off) > view.Height / 2 - 30; drags++)
        {
            // Ends the loop when dragging no longer helps, for example at the end of the form.
            if (drags == 30)
                throw new ArgumentException("it does not come into view");
            // The comma separates the two coordinates, so the numbers need the invariant culture;
            // a decimal comma would break the command.
            client.Do(FormattableString.Invariant($"press {grip.X},{grip.Y}"));
            // One drag moves at most 230 either way; a greater offset takes several.
            client.Do(string.Create(CultureInfo.InvariantCulture, $"move 0,{Math.Clamp(off, -230, 230)}"));
            client.Do("advance 0.5");
            client.Do("release");
            client.Do("advance 0.5");
        }
        client.Do($"click {name}");
    }

    [Step("room-rule KEY VALUE", "checks a room option, or the value of a pattern (KEY is its id)")]
    void RoomRule(string rest)
    {
        if (rest.Split(' ') is not [var key, var value])
            throw new ArgumentException("write a key and a value");
        var room = Table.homeInfo!;
        // A key that is a whole number is looked up among the patterns by its id, any other key
        // among the named options. Both values are compared as text.
        var found = int.TryParse(key, out var fan)
            ? Json.Parse(room.HomeFanConfig).Items().FirstOrDefault(item => item.Int("FanType") == fan).Text("Point")
            : Json.Parse(room.HomeConfig).Text(key);
        if (found != value)
            throw new ArgumentException($"it is \"{found}\"");
    }

    [Step("rules-as-created", "every option in the open rule view has the value with which this player created the room")]
    void RulesAsCreated(string rest)
    {
        // Single throws unless exactly one form is in the window, so the game type below is not
        // ambiguous.
        var form = Get("GameLiuShuiWindow").GetComponentsInChildren<CreateRoomScrollPart>().Single();
        // The entry is kept per game type and holds the configuration to which the open view is
        // compared.
        var sent = Json.Parse(GameUtils.GetLocalStorage($"LastCreateConfig{(int)form.getGameType()}"));
        foreach (var (key, value) in sent.Object("homeConfig") ?? throw new ArgumentException("no such room was created"))
            Compare(key, value);
        // Where patterns add up, the form hides those that no longer count.
        var visible = form.Object.GetComponentsInChildren<CreateRoomCheckBox>().Select(box => box.GetSource()).ToHashSet();
        // Only patterns with a check box in the form are compared; a hidden one has no shown value
        // to hold against the sent one.
        foreach (var fan in sent.Items("homeFanConfig").Where(fan => visible.Contains(fan.Text("FanType"))))
            Compare(fan.Text("FanType"), fan.Get("Point"));

        void Compare(string key, JsonNode? value)
        {
            // "is var" also matches null, so an option that was sent as a number but is unknown to
            // the form fails here and is not skipped.
            if (form.GetConfigByOutputKey(key)?.GetValue() is var shown && shown != value.AsInt())
                throw new ArgumentException($"{key} was sent as {value} and shows as {shown}");
        }
    }

    [Step("plays PLAYERS TILES", "checks the dealt round's numbers of players and tiles")]
    void Plays(string rest)
    {
        // Both numbers are compared as one text, so the argument needs exactly one space, as in "4
        // 108". Without wall information the second part is empty and the check fails.
        var found = $"{Table.GetPlayerNums()} {Table.wallInfo?.OriginCardNum}";
        if (found != rest)
            throw new ArgumentException($"it has {found}");
    }

    static GameModel Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;

    /// <summary>
    /// Throws with the name that was looked for, so callers can use the result without a null
    /// check.
    /// </summary>
    SceneObject Get(string name) => client.Driver.Find(name) ?? throw new ArgumentException($"nothing active is called \"{name}\"");
}
