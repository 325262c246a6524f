namespace Lumora.Client.Lobby;

/// <summary>Where the forms have put the options that the one-time guides point at. It outlives the window.</summary>
sealed class CreateRoomGuides : Singleton<CreateRoomGuides>
{
    /// <summary>The form built last has the option.</summary>
    public bool hasHorseDifen;

    /// <summary>Some form has had the option.</summary>
    public bool hasMaxWinFen,
        hasFanComb;

    /// <summary>The y of each option's row in its form, negative downwards.</summary>
    public float guideHorseDifenScrollLength,
        guideFanCombScrollLength,
        guideFengdingScrollLength,
        guideFlowerScoreScrollLength;

    public void NoteRow(string key, float y)
    {
        switch (key)
        {
            case RuleType.horseDiFen:
                (hasHorseDifen, guideHorseDifenScrollLength) = (true, y);
                break;
            case RuleType.MaxWinFen:
                (hasMaxWinFen, guideFengdingScrollLength) = (true, y);
                break;
            case RuleType.FanComb:
                (hasFanComb, guideFanCombScrollLength) = (true, y);
                break;
            case RuleType.flowerScore:
                guideFlowerScoreScrollLength = y;
                break;
        }
    }
}
