using System.IO.Compression;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>A match's detail and replay files, and the links to them.</summary>
sealed partial class MatchRecords
{
    JsonNode File(WebRequest request, string kind)
    {
        var battle = history.BattleAt(request.Number("homeId"), request.Number("startTime"));
        if (VisibleRounds(request.Uid, request.Entrance, battle).Count == 0)
            return Paths.Refuse();
        // The client turns a lower-case "http:" into "https:", which this server does not speak.
        var server = gameServer.BaseAddress.ToString().Replace("http:", "HTTP:", StringComparison.Ordinal);
        return new JsonObject { ["url"] = $"{server}records/{kind}/{tokens.Issue(TokenKind.File, battle, days: 1)}" };
    }

    /// <summary>Serves the detail and replay files that the record answers link to; null for any other path.</summary>
    byte[]? Download(string path)
    {
        if (path.Split('/') is not ["records", var kind, var pass] || tokens.Read(TokenKind.File, pass) is not (> 0 and var battle))
            return null;
        var rounds = history.Battle(battle);
        if (rounds.Count == 0)
            return null;
        return kind == "detail" ? DetailOf(rounds) : ReplayOf(rounds);
    }

    static byte[] DetailOf(IReadOnlyList<KeptRound> rounds)
    {
        var detail = new BattleDetail();
        foreach (var round in rounds)
        {
            var record = new BattleRoundRecord
            {
                RoundId = round.RoundNumber,
                StartTime = round.Started / 1000,
                EndTime = round.Ended / 1000,
            };
            record.UserRecords.AddRange(
                round.Changes.Select(change => new UserRoundRecord { Uid = change.Key, Point = (int)change.Value })
            );
            detail.RoundRecords.Add(record);
        }
        return detail.ToByteArray();
    }

    byte[] ReplayOf(IReadOnlyList<KeptRound> rounds)
    {
        var replay = new BattleReplay();
        replay.RoundReplay.AddRange(
            rounds.Select(round => new BattleRoundReplay
            {
                RoundId = round.RoundNumber,
                Replay = Pack(history.Replay(round.BattleId, round.RoundNumber) ?? []),
            })
        );
        return replay.ToByteArray();
    }

    static ByteString Pack(byte[] replay)
    {
        using var packed = new MemoryStream();
        using (var stream = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            stream.Write(replay);
        return ByteString.CopyFrom(packed.ToArray());
    }
}
