using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Gate;

/// <summary>Basic socket requests outside the tables: player info, player counts and HTTP relayed over the socket.</summary>
sealed class LobbyRoutes(
    AccountStore accounts,
    Configurations configurations,
    Paths paths,
    Gateway gate,
    Tables tables,
    LastMessages lastMessages
) : IFeature
{
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.info", (player, _) => Welcome(player.Uid), forGuests: true);
        tables.BalancesOf = uid => Balances(accounts.Find(uid)!);
        routes.On("stage.home.sync", (player, request) => player.Send(Counts(request.ReqStageHomeSyncPlayerNum?.Category ?? 0)));
        routes.On("stage.player.background", (_, _) => { }, forGuests: true);
        // Clients ask on each entry of the lobby whether a shared win was paid. This server pays at once, and has nothing to report.
        routes.On("stage.player.union_share_paid_app", (_, _) => { });
        routes.On("stage.player.http_request", Relay, forGuests: true);
    }

    /// <summary>Answers a player who is back. His balance may have changed without him, as in a round that a robot finished.</summary>
    void Welcome(long uid)
    {
        TellBalance(uid);
        gate.Find(uid).Send(Info(uid));
        lastMessages.SendText(gate.Find(uid));
    }

    /// <summary>Pushes a player's balance.</summary>
    public void TellBalance(long uid)
    {
        if (accounts.Find(uid) is { } account)
            gate.Find(uid).Send(new PbMessage { PushStagePlayerInfoChange = Balances(account) });
    }

    /// <summary>Beans are always included, since the client overwrites both coins and beans.</summary>
    static Push_Stage_PlayerInfo_Change Balances(Account account) =>
        new()
        {
            PlayerInfo = Describe(account),
            Coin = account.Coin,
            Bean = account.Bean,
            CoinChanged = true,
        };

    public PbMessage ConfigurationPush(IEnumerable<string> names)
    {
        var push = new Push_Stage_ConfigChange();
        foreach (var name in names.Distinct())
            if (configurations.Find(name) is not null)
                push.ConfigList.Add(
                    new Bean_Stage_ConfigItem
                    {
                        Name = name,
                        Version = 1,
                        Data = configurations.Text(name),
                    }
                );
        return new PbMessage { PushStageConfigChange = push };
    }

    PbMessage Info(long uid)
    {
        var info = new Push_Stage_GlobalInfo { PlayerInfo = Describe(accounts.Find(uid)!) };
        if (tables.SeatOf(uid) is var (room, status))
        {
            info.HomeInfo = room;
            info.PlayerInfo.HomeId = room.HomeId;
            info.PlayerInfo.Status = status;
            tables.ExpectReload(uid);
        }
        return new PbMessage { PushStageGlobalInfo = info };
    }

    static Bean_Stage_PlayerInfo Describe(Account account) =>
        new()
        {
            Uid = account.Uid,
            Status = (int)PlayerState.Free,
            Nickname = account.Nickname,
            AvtarUrl = account.Avatar,
            Sex = account.Sex,
            // The player's own record. The others learn his address from the room's.
            Ip = "127.0.0.1",
            Area = Persona.Area,
            ClAvatar = account.Frame,
        };

    PbMessage Counts(int category)
    {
        var notice = new Push_Stage_TimerNotice { Category = category };
        foreach (var (key, count) in tables.PlayerCounts(category))
            notice.DeskTypePlayerNumMap[key] = count;
        return new PbMessage { PushStageTimerNotice = notice };
    }

    /// <summary>Handles an HTTP request that the client sends over the socket.</summary>
    void Relay(IPlayerLink player, PbMessage request)
    {
        var relayed = request.ReqHttpRequest ?? new();
        var asked = new WebRequest(relayed.Cmd + "?" + relayed.Param) { Entrance = player.Entrance };
        if (asked.Path == "vmr/config/get")
        {
            // Guests download them. So large a message is made anew each time, and who asks without end makes the owner's game stutter.
            if (player.Entrance == Entrance.Guests)
            {
                player.Send(new() { ResCode = Routes.NotForGuests });
                return;
            }
            var names = relayed.Param.Replace("name=", "", StringComparison.Ordinal).Split(',', StringSplitOptions.RemoveEmptyEntries);
            player.Send(ConfigurationPush(names));
            return;
        }
        var answer = paths.Relay(asked, player.Uid);
        player.Send(
            new PbMessage
            {
                ResHttpRequest = new() { Cmd = relayed.Cmd, JsonData = answer.Text },
            }
        );
    }
}
