namespace Lumora.Client.TableUi;

/// <summary>One rule page: a column of titles, paragraphs and tile rows.</summary>
public sealed class GameRuleGroup : Component
{
    public Template gameRuleTitle = null!,
        gameRuleWords = null!,
        cardsTemplate = null!;

    float nowPosY = 5;

    /// <summary>Fills the page with one topic of a game type.</summary>
    public void InitWithSaveData(int type, int subTab)
    {
        foreach (var (key, data) in Stage.Single<RuleBook>().Page(type, subTab))
            if (key == RuleBook.Title)
                AddTitle(data);
            else if (key == RuleBook.Paragraph)
                AddWords(data);
            else if (key == RuleBook.Tiles)
                AddCard(data);
        Transform.Height = nowPosY;
    }

    void AddTitle(string text) => Add<Text>(gameRuleTitle, 50).Value = text;

    void AddWords(string text)
    {
        var label = Add<Text>(gameRuleWords, 5);
        label.Value = text.Replace("\\n", "\n");
        nowPosY += label.Transform.Height = label.PreferredHeight;
    }

    void AddCard(string cards)
    {
        Log.Debug($"AddCard  {cards}");
        Add<RuleCardGroup>(cardsTemplate, 80).ShowContent(RuleCardGroup.Parse(cards));
    }

    /// <summary>Puts the next piece below the others, and leaves it that much room.</summary>
    T Add<T>(Template look, float room)
        where T : Component
    {
        var piece = look.Instantiate<T>(Transform);
        piece.Transform.AnchoredPosition = new(0, -nowPosY);
        nowPosY += room;
        return piece;
    }
}
