using System.Text;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>What becomes of an account after its owner has asked for its deletion.</summary>
public sealed class AccountDeletionTests : IDisposable
{
    const int Day = 86_400_000;
    const string Name = "独一无二";

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task After_a_week_nothing_is_left_of_it_on_the_disk_and_its_owner_begins_anew()
    {
        await using var desk = new Desk(dataFolder: folder);
        var accounts = desk.Server.Accounts;
        var (old, login) = (desk.Uid, SignIn(desk));
        var friend = accounts.Enter("a friend of the player", out _).Uid;
        desk.Coins = 77_777;
        accounts.InTransaction(() => accounts.Rename(old, Name));
        PlayRound(desk, battle: 1, other: friend);
        PlayRound(desk, battle: 2, other: 5);
        desk.Loop.Advance(30_000);
        Assert.True(IsOnDisk(Name));

        Assert.Equal(0, (int)desk.Ask("vmr/user/destory-account")["code"]!);
        Leave(desk);
        desk.Loop.Advance(7 * Day - 1000);
        Assert.Equal((77_777, Name), (desk.Coins, desk.Account.Nickname));
        desk.Loop.Advance(60_000);
        Assert.False(IsOnDisk(Name));

        // No token from before opens it.
        Assert.Equal(13, (int)desk.Ask("vmr/user/profile")["code"]!);
        Assert.Equal(13, (int)desk.Raw($"login/game-login?&_t=3&code={login["refresh"]}")["code"]!);
        Assert.Equal(13, (int)desk.Raw($"login/game-session-login?&code={Uri.EscapeDataString((string)login["gameSession"]!)}")["code"]!);
        Assert.Equal(13, SocketLogin(desk, old, (string)login["socketSecret"]!).ResCode);
        var next = SignIn(desk);
        Assert.True((bool)next["isNew"]! && (bool)next["followsDeletion"]!);
        Assert.False((bool)login["followsDeletion"]!);
        Assert.Equal(Accounts.AccountStore.StartCoins, (long)next["userInfo"]!["coin"]!);
        Assert.NotEqual(old, (long)next["userInfo"]!["uid"]!);

        // The friend keeps his record of their round.
        Assert.Empty(desk.Server.Database.All("SELECT 1 FROM rounds WHERE battle = 2", row => row.GetInt32(0)));
        Assert.Equal(("已注销", 0), (accounts.Persona(old).Nickname, accounts.Balance(old, Currency.Coin)));
        var record = ((Accounts.RoundHistory)desk.Server.History).CoinRecord(1, 1, friend)!;
        Assert.Equal("已注销", Game_Coin_Record.Parser.ParseFrom(record).PartnerListInfo[0].Nickname);
    }

    [Fact]
    public async Task A_request_that_is_withdrawn_in_time_deletes_nothing()
    {
        await using var desk = new Desk();
        desk.Ask("vmr/user/destory-account");
        Leave(desk);
        desk.Loop.Advance(6 * Day);
        var login = SignIn(desk);
        Assert.NotEqual("", (string)login["ds"]!);
        desk.Raw($"vmr/user/cancel-destory-account?&uid={desk.Uid}&session={login["session"]}");
        desk.Loop.Advance(9 * Day);
        login = SignIn(desk);
        Assert.Equal((desk.Uid, ""), ((long)login["userInfo"]!["uid"]!, (string)login["ds"]!));
    }

    [Fact]
    public async Task An_account_in_use_is_deleted_after_its_player_has_left()
    {
        await using var desk = new Desk();
        desk.Ask("vmr/user/destory-account");
        desk.Server.TestControls!.SetClock(desk.Loop.Now + 3L * Day);
        SocketLogin(desk, desk.Uid, (string)SignIn(desk)["socketSecret"]!);
        desk.Server.TestControls.SetClock(desk.Loop.Now + 5L * Day);
        // Each login looks for accounts that are due.
        desk.Raw("login/game-login?&_t=22&code=fedcba9876543210");
        Assert.False(desk.Account.IsDeleted);
        Leave(desk);
        Assert.True((bool)SignIn(desk)["isNew"]!);
        Assert.True(desk.Account.IsDeleted);
    }

    static JsonNode SignIn(Desk desk) => desk.Raw("login/game-login?&_t=22&code=0123456789abcdef")["data"]!;

    static void Leave(Desk desk)
    {
        desk.Server.TestControls!.Close(desk.Uid);
        desk.Loop.Advance();
    }

    static PbMessage SocketLogin(Desk desk, long uid, string secret)
    {
        var answers = new List<PbMessage>();
        var connection = desk.Server.Connect(
            desk.Server.Endpoints.Level.Address,
            frame => answers.Add(PbMessage.Parser.ParseFrom(frame)),
            (_, _) => { }
        )!;
        connection.Receive(
            new PbMessage
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new() { ValidInfo = secret, Uid = uid },
            }.ToByteArray()
        );
        desk.Loop.Advance();
        return answers[0];
    }

    static void PlayRound(Desk desk, long battle, long other) =>
        desk.Server.History.Write(
            new PlayedRound(
                BattleId: battle,
                RoundNumber: 1,
                HomeId: 100_001,
                HomeType: 1,
                Category: 11,
                ServerId: 1,
                OwnerUid: 0,
                Started: desk.Loop.Now - 60_000,
                Ended: desk.Loop.Now,
                HomeConfig: "{}",
                FanConfig: "",
                Seats: [new(desk.Uid, 100, true), new(other, -100, false)],
                Replay: [],
                CoinRecord: new Game_Coin_Record
                {
                    PartnerListInfo =
                    {
                        new Bean_Desk_PartnerInfo { Uid = desk.Uid, Nickname = Name },
                    },
                }.ToByteArray()
            )
        );

    bool IsOnDisk(string text) =>
        Directory.GetFiles(folder).Any(file => File.ReadAllBytes(file).AsSpan().IndexOf(Encoding.UTF8.GetBytes(text)) >= 0);
}
