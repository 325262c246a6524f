/*
 * Asks each seat for its missing suit, keeps the choices hidden until the last one is in, then
 * reveals them together and continues the round. Begin opens one question per seat, both Name
 * methods lead to settling one, and the last settled question triggers Reveal. The shared
 * Questions object holds the progress, which Info reports.
 */
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Before the first turn of a Sichuan round, everybody names the suit that he will play without.</summary>
/// <param name="done">Goes on when everybody has seen the suits.</param>
sealed class MissingSuits(Room room, Board board, Questions questions, StepTimer timer, Action done)
{
    const int TimeToChoose = 12_000;
    const int ResultShown = 1000;

    public void Begin()
    {
        board.Stage = Stage.MissingSuit;
        foreach (var seat in board.Seats)
            questions.Add(new Question(Ask.MissingSuit, seat, questions.Deadline(TimeToChoose)));
        // Info reads the open questions, so they must be added before this message is built.
        room.TellAll(new() { PushDeskShortCard = new() { Info = Info() } });
    }

    /// <summary>Handles a player's choice.</summary>
    public Refusal? Name(Player player, int suit)
    {
        if (board.SeatOf(player) is not { } seat || questions.To(seat) is not { Kind: Ask.MissingSuit } question)
            return Refusal.NothingOffered;
        if (suit is < 1 or > 3)
            return Refusal.ActionNotOffered;
        Name(question, suit);
        return null;
    }

    /// <summary>
    /// Does not check anything, so the caller must pass an open missing-suit question and a suit
    /// from 1 to 3.
    /// </summary>
    public void Name(Question question, int suit)
    {
        var seat = question.Seat;
        seat.MissingSuit = suit;
        Questions.Settle(question);
        // Only the chooser is told the suit; the table message after it says merely that he has
        // chosen.
        room.Tell(
            seat.Player,
            new()
            {
                ResDeskShortCard = new() { Uid = seat.Uid, ShortCardType = suit },
            }
        );
        room.TellAll(new() { PushDeskShortCardOperate = new() { Uid = seat.Uid } });
        if (questions.AreSettled)
            Reveal();
    }

    void Reveal()
    {
        questions.Close();
        var result = new Push_Desk_ShortCardResult();
        foreach (var seat in board.Seats)
            result.Result[seat.Uid] = seat.MissingSuit;
        room.TellAll(new() { PushDeskShortCardResult = result });
        board.Stage = Stage.Dealt;
        // The stage is already Dealt during this pause, but play goes on only when the timer calls
        // done.
        timer.Then(ResultShown, done);
    }

    /// <summary>Who has chosen already.</summary>
    public Bean_Desk_ShortCardInfo Info()
    {
        var info = new Bean_Desk_ShortCardInfo();
        foreach (var question in questions.All)
        {
            info.Operate[question.Seat.Uid] = question.IsSettled;
            // There is one field for the time, so the value of the last question stays.
            info.RemainTime = questions.Left(question);
        }
        return info;
    }
}
