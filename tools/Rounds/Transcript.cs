using System.Security.Cryptography;
using System.Text.Json;
using Google.Protobuf;
using Lumora.TableServer;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>
/// Everything that the server sends and stores in a seeded match of two people and their robots. Changes to the code that should not
/// change the game must leave it as it is, to the byte.
/// </summary>
sealed class Transcript : IDisposable
{
    const int Rounds = 10;
    const int People = 2;

    readonly IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    readonly TextWriter? text;
    readonly TrialLoop loop = new();
    readonly Random chance;
    readonly RobotTable table;

    /// <param name="text">Receives the whole transcript in readable form.</param>
    Transcript(int category, int seed, TextWriter? text)
    {
        this.text = text;
        chance = new Random(seed);
        var inFriendRoom = seed % 2 == 0 && RoomOption.Find("playerNum", category) is not null;
        var rules = inFriendRoom ? Trial.DrawOptions(category, chance) : GameRules.ForType(category);
        var people = Enumerable.Range(1, 4).ToDictionary(uid => (long)uid, uid => new Person(this, uid));
        var tables = new Tables(loop, new EmptyBank(), null!, people.GetValueOrDefault, null, new Random(seed));
        foreach (var person in people.Values)
            person.Beginner.Tables = tables;
        tables.RoundStored += round => Add("stored", JsonSerializer.SerializeToUtf8Bytes(round), round);
        table = new RobotTable(tables, rules, inFriendRoom ? RoomKind.Friend : RoomKind.Coin, People);
    }

    /// <summary>One line for each match: its seed and the digest of its transcript.</summary>
    public static IEnumerable<string> Digests(int category, int rounds) =>
        Enumerable.Range(1, Math.Max(1, rounds / Rounds)).Select(seed => $"{seed, 4} {Play(category, seed)}");

    public static string Play(int category, int seed, TextWriter? text = null)
    {
        using var transcript = new Transcript(category, seed, text);
        for (var round = 0; round < Rounds; round++)
            transcript.PlayRound();
        return Convert.ToHexStringLower(transcript.hash.GetHashAndReset());
    }

    void PlayRound()
    {
        foreach (var player in table.Players)
            player.Trustee = false;
        table.Begin();
        while (table.Outcome is null)
        {
            if (!loop.Step())
                throw new BrokenRule("the round stands still");
            if (chance.Next(12) == 0 && table.Round is { IsOver: false } round)
                Interrupt(round, table.Players[chance.Next(People)]);
        }
        Add("result", table.Outcome.Result);
        Add("balances", table.Outcome.Balances());
        Add("reload", Reload(table.Players[0]));
    }

    /// <summary>What people do beside their moves: reconnect, look at their waits, open the hand, go bankrupt and pay.</summary>
    void Interrupt(Round round, Player player)
    {
        Add("reload", Reload(player));
        if (!round.IsDealt)
            return;
        Add("unseen", JsonSerializer.SerializeToUtf8Bytes(round.Unseen(player.Uid)), "");
        Add("waits", JsonSerializer.SerializeToUtf8Bytes(round.ReadyHands.Check(player, 0)?.Left), "");
        switch (chance.Next(8))
        {
            case 0:
                round.OpenHands.Ask(player);
                break;
            case 1:
                round.SetTrustee(player, !player.Trustee);
                break;
            case 2:
                round.Recharges.GiveUp(player);
                break;
            case 3:
                round.Recharges.WillPay(player);
                break;
            case 4 when table.Held(player) == 0:
                table.Recharge(player);
                round.Shields.Give(player, 200);
                round.Recharges.Recharged(player);
                break;
        }
    }

    Res_Home_Reload Reload(Player viewer)
    {
        var snapshot = new Res_Home_Reload();
        table.Round!.AddTo(snapshot, viewer);
        return snapshot;
    }

    void Add(string what, IMessage message) => Add(what, message.ToByteArray(), message);

    void Add(string what, byte[] bytes, object readable)
    {
        hash.AppendData(bytes);
        text?.WriteLine($"{loop.Now} {what} {readable}");
    }

    public void Dispose() => hash.Dispose();

    /// <summary>A beginner who now and then does not answer, so that his time runs out.</summary>
    sealed class Person(Transcript transcript, long uid) : IPlayerLink
    {
        public Beginner Beginner { get; } = new(uid, transcript.loop);
        public long Uid => uid;
        public bool Online => true;

        public void Send(PbMessage message)
        {
            transcript.Add($"to {uid}", message);
            if (transcript.chance.Next(50) != 0)
                Beginner.Send(message);
        }
    }
}
