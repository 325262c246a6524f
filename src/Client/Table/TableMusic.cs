namespace Lumora.Client.Table;

/// <summary>Chooses the background music at the table.</summary>
public static class TableMusic
{
    /// <summary>In games that continue after a win, the track changes once the player has won.</summary>
    /// <param name="audio">Plays it.</param>
    /// <param name="name"><see cref="AudioPath.GameBgmHu"/> at the win itself, otherwise empty.</param>
    /// <param name="isMatch">Players are still being searched for.</param>
    public static void PlayGameBgm(this AudioManager audio, string name, bool isMatch)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(PlayGameBgm));
        var functions = PlayerInfoMgr.Instance.loginData?.fc;
        var track = InRollOut(functions?.newGameBgm) ? AudioPath.GameBgmNew : AudioPath.GameBgm;
        if (!isMatch && App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game) is { homeInfo: { } room } table)
        {
            if (GameUtils.IsCrazyMjType(room.Category))
            {
                if (InRollOut(functions?.zpwxhHuBgm) && (name == AudioPath.GameBgmHu || HasWon))
                    track = AudioPath.GameBgmHu;
            }
            else if (room.Category == (int)GameType.TYPE_GUOHU100 && table.guoHuCountMap?.GetValueOrDefault(GameContext.Uid) > 0)
                track = AudioPath.GameBgmHu;
        }
        audio.PlayMusic(track);
    }

    static bool InRollOut(int? number) => GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [number ?? 0], useWhitelist: true);

    static bool HasWon => App.ViewManager.GetView<GameView>(ViewConst.Game)?.GetFrontHandViewAbility()?.GetScmjAb()?.hasHuPai == true;
}
