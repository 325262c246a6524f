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
    const int Rounds = 8;
    const int People = 2;

    readonly IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    readonly TextWriter? text;
    readonly Random chance;
    readonly TrialTable table;

    /// <param name="text">Receives the whole transcript in readable form.</param>
    Transcript(int category, int seed, TextWriter? text)
    {
        this.text = text;
        chance = new Random(seed);
        var rooms = CoinStay.RoomsOf(category);
        Person NewPerson(long uid, ServerLoop loop) => new(this, uid, loop);
        if (rooms.Count > 0 && (seed % 2 == 1 || !FriendRoom.CanCreate(category)))
            table = TrialTable.InCoinRoom(rooms[seed / 2 % rooms.Count], seed, person: NewPerson, people: People);
        else
        {
            var request = FriendForm.FillAtRandom(category, chance);
            // Without a time limit nobody would play for those who do not answer.
            (request.BasicRule.RoundNum, request.BasicRule.SystemCountdownTime) = (Rounds, 15);
            table = TrialTable.InFriendRoom(request, seed, NewPerson, People);
        }
        table.Tables.RoundStored += round => Add("stored", JsonSerializer.SerializeToUtf8Bytes(round), round);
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
        var round = table.BeginRound();
        while (!round.IsOver)
        {
            table.Step();
            if (chance.Next(12) == 0 && !round.IsOver)
                Interrupt(round, table.People.ElementAt(chance.Next(People)));
        }
        if (table.Room.State == RoomState.Over)
            return;
        Add("reload", table.Room.Snapshot(table.People.First()));
        table.Agree();
    }

    /// <summary>What people do beside their moves: reconnect, look at their waits, open the hand, go bankrupt and pay.</summary>
    void Interrupt(Round round, Player player)
    {
        Add("reload", table.Room.Snapshot(player));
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
                round.SetAutoPlay(player, !player.IsOnAutoPlay);
                break;
            case 2:
                round.Recharges.GiveUp(player);
                break;
            case 3:
                round.Recharges.WillPay(player);
                break;
            case 4 when table.Room is CoinTable room && room.Held(player) == 0:
                table.Purses.Set(player.Uid, room.Level.Currency, room.Level.MinCoins);
                round.Shields.Give(player, 200);
                round.Recharges.Recharged(player);
                break;
        }
    }

    void Add(string what, IMessage message) => Add(what, message.ToByteArray(), message);

    void Add(string what, byte[] bytes, object readable)
    {
        hash.AppendData(bytes);
        // There is no table yet while the players sit down.
        text?.WriteLine($"{table?.Loop.Now} {what} {readable}");
    }

    public void Dispose() => hash.Dispose();

    /// <summary>A beginner who now and then does not answer, so that his time runs out.</summary>
    sealed class Person(Transcript transcript, long uid, ServerLoop loop) : Beginner(uid, loop)
    {
        public override void Send(PbMessage message)
        {
            transcript.Add($"to {Uid}", message);
            if (transcript.chance.Next(50) != 0)
                base.Send(message);
        }
    }
}
