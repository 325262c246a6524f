/*
 * Floods the client with recorded, damaged and invented messages, and checks that it logs no
 * unexpected error, stays connected and does not grow. Record first plays real rounds to collect
 * messages; then a stage without a display is set up with Mouth in place of the server. Speak
 * sends the mixture through Mouth.Say and brings the client back to a quiet lobby, where Size can
 * be compared. A short run warms the client up before the first measurement, and the long run
 * follows. The random choices are seeded, so the same frame count gives the same choices.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Lumora.Engine.Platform;

namespace Lumora.Client.Tests.Net;

/// <summary>Tests that measure or change the whole process run by themselves.</summary>
[CollectionDefinition("alone", DisableParallelization = true)]
public sealed class Alone;

/// <summary>The game survives any message from the server with its state intact.</summary>
[Collection("alone")]
public sealed class HostileServerTests
{
    /// <summary>Set LUMORA_FRAMES=1000000 for an overnight run.</summary>
    static readonly int frames = int.TryParse(Environment.GetEnvironmentVariable("LUMORA_FRAMES"), out var wanted) ? wanted : 8_000;

    [Fact]
    public void Random_and_broken_frames_neither_stop_the_game_nor_fill_it()
    {
        // Recorded before the stage below exists, because the recorded games work through the same
        // App statics.
        var rounds = Record();
        var atTable = 0;
        var data = Directory.CreateTempSubdirectory("lumora-frames").FullName;
        var log = new ErrorsOnly();
        // The block ends before the checks at the bottom, so the stage is gone when its directory
        // is deleted, and errors logged while it closes still count.
        using (var stage = new Stage(new HeadlessHost(Game.Assets, data, log)))
        {
            var server = new Mouth();
            stage.Single<Web>().Server = server;
            foreach (var name in (string[])[SceneName.LoadingScene, SceneName.NewHallScene, SceneName.GameScene3D])
                stage.Scenes.Register(name, () => Templates.Instantiate(name));
            Templates.Instantiate("parts/ui-canvas");
            App.MainController.Init();
            (GameContext.loginSuccess, GameContext.Uid, PlayerInfoMgr.Instance.loginData) = (true, 178360, new());
            App.ConnManager.isReadyHandlePlayerInfo = true;
            GameUtils.SetLocalStorage("IsOpenNewDressWindow", "1"); // else a later lobby holds one window more than the first
            var heard = 0;
            App.MessageCenter.AddListener(SocketMsg.SocketPutdown, _ => heard++);
            App.Socket.InitServer("ws://hostile/");
            App.Socket.Connect();
            Step();
            // Mouth answers no login, so the signed-in state is set by hand.
            App.ConnManager.SetIsLogined(GameSocketType.Game, true);
            // A tenth of the messages goes first, so that what is loaded once and kept does not
            // count as growth.
            Speak(frames / 10);
            var (objects, listeners, memory) = Size();
            Speak(frames);
            var after = Size();
            // The margins are fixed and do not rise with the number of messages. With 8,000
            // messages, 20 objects allow one left behind in 400, and 8,000,000 bytes allow 1,000
            // each; a longer run is stricter.
            Assert.InRange(after.Objects, 0, objects + 20);
            Assert.InRange(after.Listeners, 0, listeners + 100);
            Assert.InRange(after.Memory, 0, memory + 8_000_000);
            Assert.True(App.Socket.IsConnected());
            // Guards against an empty success: most messages must meet an open table, and some
            // discards must get through to a listener, more than 40 with 8,000 messages.
            Assert.True(atTable > frames / 2, $"at the table for {atTable} frames only");
            Assert.True(heard > frames / 200, $"only {heard} discards were understood");

            void Speak(int count)
            {
                // Seeded with the count, so the warm-up and the long run differ from each other
                // but each can be repeated.
                var chance = new Random(count);
                for (var i = 0; i < count; i++)
                {
                    // The table listens as if it were open all the time.
                    if (i % 100 == 0)
                        App.ControllerManager.GetController<GameController>(ControllerConst.Game)!.AddListener();
                    // A message may throw the player out of the table. The way back is taken only
                    // when no change of scene is under way.
                    if (App.SceneController.GetCurSceneKey() == SceneConst.Game)
                        atTable++;
                    else if (!App.SceneController.IsChanging)
                        App.SceneController.EnterGame();
                    // Every fourth message is invented. The others walk through the recorded
                    // rounds in order, which keeps the game moving through plausible states.
                    server.Say(i % 4 == 0 ? Frame(chance) : Damaged(rounds[i % rounds.Length], chance));
                    // Twenty messages share one frame, so they also arrive faster than the client
                    // draws.
                    if (i % 20 == 0)
                        Step();
                }
                // Measured where it can be compared: in the lobby, when all is still.
                Rest();
                App.SceneController.EnterHall(false);
                Rest();
                App.WindowManager.RealCloseAll(); // which pop-ups greet the player depends on the frames before
                Rest();
            }

            void Rest()
            {
                // 600 frames of a sixtieth are ten seconds, time for changes of scene and closing
                // windows to finish.
                for (var i = 0; i < 600; i++)
                    Step();
            }

            void Step()
            {
                stage.Frame(1 / 60f);
                stage.EndFrame();
            }

            (int Objects, int Listeners, long Memory) Size() =>
                (stage.ObjectCount, App.MessageCenter.ListenerCount, GC.GetTotalMemory(true));
        }
        Directory.Delete(data, true);
        Assert.True(log.Errors.Count == 0, string.Join("\n\n", log.Errors.Take(5)));
    }

    /// <summary>Records the server's messages for one round of each rule family.</summary>
    static byte[][] Record()
    {
        var all = new List<byte[]>();
        foreach (var type in (GameType[])[GameType.TypeTuiDaoHu, GameType.TypeXueLiuChengHe, GameType.TYPE_CRAZYMJ])
        {
            using var game = new Table.TableGame();
            game.StartMatch(type);
            game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round");
            // Reloads after the round, so that the answer to it is among the recorded messages
            // too.
            game.Reload();
            all.AddRange(game.Road.Received.Select(heard => heard.What.ToByteArray()));
        }
        return [.. all];
    }

    /// <summary>A real message, one time in three with some of its numbers changed.</summary>
    static byte[] Damaged(byte[] frame, Random chance)
    {
        // Next(3) gives 0, 1 or 2, and only 0 goes on to the damage.
        if (chance.Next(3) > 0)
            return frame;
        // A change often breaks the encoding, and such a frame would test no more than the parser.
        // Up to 20 tries look for one that still parses; failing that, the message goes out whole.
        for (var tries = 0; tries < 20; tries++)
        {
            // The recorded frame is sent again in later rounds, so only a copy may be changed.
            var copy = frame.ToArray();
            for (var i = chance.Next(1, 4); i > 0; i--)
                copy[chance.Next(copy.Length)] = (byte)chance.Next(256);
            try
            {
                PbMessage.Parser.ParseFrom(copy);
                return copy;
            }
            catch (InvalidProtocolBufferException) { }
        }
        return frame;
    }

    static byte[] Frame(Random chance)
    {
        var frame = Message(PbMessage.Descriptor, chance, 3).ToByteArray();
        // One in three arrives damaged: cut, or with bytes changed.
        switch (chance.Next(6))
        {
            case 0:
                // The upper bound of Next is excluded, so the cut can leave anything from nothing
                // to the whole frame.
                return frame[..chance.Next(frame.Length + 1)];
            case 1:
                // Changes a tenth of the bytes and one more: 5 for a frame of 45. An empty frame
                // is left alone, as it has no index to pick.
                for (var i = frame.Length / 10 + 1; i > 0 && frame.Length > 0; i--)
                    frame[chance.Next(frame.Length)] = (byte)chance.Next(256);
                return frame;
            default:
                return frame;
        }
    }

    /// <summary>A message of that kind with one part or a few, and any values in them.</summary>
    static IMessage Message(MessageDescriptor kind, Random chance, int depth)
    {
        // Parsing no bytes gives an empty message of a type known only by its descriptor.
        var message = kind.Parser.ParseFrom([]);
        var fields = kind.Fields.InDeclarationOrder();
        if (fields.Count == 0)
            return message;
        // The outer message gets one to three picks, a nested one from none up to its number of
        // fields. A field can be picked twice: a single value is then replaced, a list grows.
        var count = kind == PbMessage.Descriptor ? chance.Next(1, 4) : chance.Next(fields.Count + 1);
        for (var i = 0; i < count; i++)
        {
            var field = fields[chance.Next(fields.Count)];
            if (field.IsMap)
                continue;
            if (field.IsRepeated)
            {
                // The accessor returns the message's own list, so adding to it fills the message.
                // Null stands for no value and is not added.
                var list = (System.Collections.IList)field.Accessor.GetValue(message);
                for (var n = chance.Next(4); n > 0; n--)
                    if (Value(field, chance, depth) is { } item)
                        list.Add(item);
            }
            else if (Value(field, chance, depth) is { } value)
                field.Accessor.SetValue(message, value);
        }
        return message;
    }

    /// <summary>
    /// Makes a value for a field, or null to leave it unset, which happens for kinds not listed and
    /// at the end of the nesting. Depth falls from 3 at the top to 0 three levels down, where
    /// message fields stay empty; types that contain themselves would otherwise never end.
    /// </summary>
    static object? Value(FieldDescriptor field, Random chance, int depth) =>
        field.FieldType switch
        {
            FieldType.Message => depth > 0 ? Message(field.MessageType, chance, depth - 1) : null,
            FieldType.String => Text(chance),
            FieldType.Bytes => ByteString.CopyFrom(new byte[chance.Next(9)]),
            FieldType.Bool => chance.Next(2) == 0,
            FieldType.Int32 => (int)Number(chance),
            FieldType.UInt32 => (uint)Number(chance),
            FieldType.Int64 => Number(chance),
            FieldType.UInt64 => (ulong)Number(chance),
            FieldType.Float => (float)Number(chance),
            FieldType.Double => (double)Number(chance),
            _ => null,
        };

    /// <summary>
    /// Mixes an empty string, a configuration name the client knows, small valid JSON, JSON opened
    /// up to 1,999 levels deep and never closed, and plain words.
    /// </summary>
    static string Text(Random chance) =>
        chance.Next(5) switch
        {
            0 => "",
            1 => ConfigConst.HomeConfig,
            2 => "{\"data\":[{\"id\":" + chance.Next(99) + "}]}",
            3 => "[" + new string('{', chance.Next(2000)),
            _ => "x" + chance.Next(),
        };

    /// <summary>
    /// Prefers numbers likely to mean something, small ones, -1 and those below 6,000, because
    /// values from the full range would mostly miss every known code or index.
    /// </summary>
    static long Number(Random chance) =>
        chance.Next(4) switch
        {
            0 => chance.Next(50),
            1 => -1,
            2 => chance.Next(6000),
            _ => chance.NextInt64(long.MinValue, long.MaxValue),
        };

    /// <summary>A scripted server that sends whatever the test gives it.</summary>
    sealed class Mouth : IWebServer, IWebPeer
    {
        /// <summary>
        /// Does nothing until the client connects; afterwards it delivers a frame straight into the
        /// client's receiver.
        /// </summary>
        public Action<byte[]> Say { get; private set; } = _ => { };

        public bool Ask(WebRequest request, Action<WebAnswer> answered)
        {
            // Answers within the call itself, so no web request is left waiting.
            answered(WebAnswer.Of("{\"code\":1}"));
            return true;
        }

        public IWebPeer Connect(string address, Action<byte[]> received, Action<int, string> closed)
        {
            // A new connection replaces the receiver, so Say reaches the latest one.
            Say = received;
            return this;
        }

        public void Receive(byte[] frame) { }

        public void Close() { }
    }

    sealed class ErrorsOnly : ILogSink
    {
        /// <summary>
        /// A set, so that the same text from the same place is kept once.
        /// </summary>
        public HashSet<string> Errors { get; } = [];

        /// <summary>
        /// Keeps at most 20 errors, so a flood cannot fill memory and spoil the measurement. The
        /// text is cut after its first closing bracket; without one, IndexOf gives -1 and the whole
        /// text stays.
        /// </summary>
        public void Write(LogLevel level, string text)
        {
            // An unknown or unexpected code is a server error, and is logged as one.
            if (
                level == LogLevel.Error
                && !text.Contains("SocketMessageHandler HandleError")
                && !text.Contains("明牌")
                && Errors.Count < 20
            )
                Errors.Add(text[(text.IndexOf(']') + 1)..] + Environment.StackTrace);
        }
    }
}
