using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>The last coin rounds: their list over HTTP, and each one's details over the socket.</summary>
sealed partial class MatchRecords
{
    /// <summary>Clients add this to the rooms of the two "blood" games in the list of coin rounds.</summary>
    const int BloodRooms = 10_000;

    JsonNode CoinRounds(WebRequest request)
    {
        var uid = request.Number("tid") is > 0 and var target ? target : request.Uid;
        var rounds = MaySee(request.Uid, request.Entrance, uid)
            ? history.RoundsOf(uid, (int)RoomKind.Coin, 0, accounts.Now, MostInPage)
            : [];
        // The newest comes first and has the highest number.
        var rows = rounds.Select((round, i) => Row(round, rounds.Count - i, round.Changes[uid]));
        return Paths.Ok(new JsonObject { ["records"] = new JsonArray([.. rows]) });
    }

    static JsonObject Row(KeptRound round, int number, long won)
    {
        var game = (GameType)round.Category;
        var isBlood = game is GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi;
        return new()
        {
            ["ID"] = number.ToString(CultureInfo.InvariantCulture),
            ["GameKind"] = round.Category,
            ["ServerId"] = round.ServerId,
            ["RoomType"] = isBlood ? round.ServerId - BloodRooms : round.ServerId,
            ["Win"] = won > 0 ? 1 : 0,
            ["CostCoin"] = won,
            ["CostType"] = GameRules.UsesBeans(game) ? Cashier.Beans : Cashier.Coins,
            ["BattleId"] = round.BattleId,
            ["TimeStamp"] = round.Ended,
            ["DataTime"] = Answers.Time(round.Ended),
        };
    }

    void SendCoinRound(IPlayerLink player, PbMessage request)
    {
        var asked = request.ReqStageGoldRoomRecord ?? new();
        var round = VisibleRounds(player.Uid, player.Entrance, asked.BattleId).FirstOrDefault(round => round.Ended == asked.TimeStamp);
        var reader = asked.TargetUid > 0 ? asked.TargetUid : player.Uid;
        player.Send(
            new PbMessage
            {
                ResStageGoldRoomRecord = new()
                {
                    BattleId = asked.BattleId,
                    TimeStamp = asked.TimeStamp,
                    RecordData = Bytes(round is null ? null : history.CoinRecord(round.BattleId, round.RoundNumber, reader)),
                },
            }
        );
    }
}
