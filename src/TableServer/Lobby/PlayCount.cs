using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Tells a player how many Chaoshan rounds they have played; the room form shows its guides to those who know the game.</summary>
sealed class PlayCount(RoundHistory history, Gateway gate) : IFeature
{
    const int Chaoshan = (int)GameType.TypeChaoShan;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnSocketLogin(Tell);
        hooks.OnRoundEnd(round =>
        {
            if (round.Category != Chaoshan)
                return;
            foreach (var seat in round.Seats)
                if (gate.Find(seat.Uid) is { Online: true } player)
                    Tell(player);
        });
    }

    void Tell(IPlayerLink player)
    {
        var count = history.Scores(player.Uid).Where(score => score.Category == Chaoshan).Sum(score => score.Rounds);
        if (count > 0)
            player.Send(new() { PushStageHomePlayCount = new() { Count = (int)count } });
    }
}
