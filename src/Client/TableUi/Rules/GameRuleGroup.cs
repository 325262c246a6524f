namespace Lumora.Client.TableUi;

/// <summary>One rule page: a column of titles, paragraphs and tile rows.</summary>
public sealed class GameRuleGroup : Component
{
    public Template gameRuleTitle = null!,
        gameRuleWords = null!,
        cardsTemplate = null!;

    float nowPosY = 5;

    public void Fill(IEnumerable<(int Key, string Data)> entries)
    {
        foreach (var (key, data) in entries)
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

    void AddCard(string cards) => Add<RuleCardGroup>(cardsTemplate, 80).ShowContent(RuleCardGroup.Parse(cards));

    T Add<T>(Template look, float room)
        where T : Component
    {
        var piece = look.Instantiate<T>(Transform);
        piece.Transform.AnchoredPosition = new(0, -nowPosY);
        nowPosY += room;
        return piece;
    }
}
