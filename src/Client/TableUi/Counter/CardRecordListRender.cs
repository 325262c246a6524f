namespace Lumora.Client.TableUi;

/// <summary>The rows of the tile counter. Each has a picture of its number.</summary>
public enum RecordCardType
{
    CARD_TYPE_PIN = 1,
    CARD_TYPE_MAN,
    CARD_TYPE_SOU,
    CARD_TYPE_HONORS,
    CARD_TYPE_FLOWER,
    CARD_TYPE_LAI,
}

/// <summary>One row of the tile counter: a suit, its total and its tiles.</summary>
public sealed class CardRecordListRender : Component
{
    public Transform rootTransform = null!;
    public Text numTxt = null!;
    public Image cardTypeImage = null!,
        bgImage = null!;

    [SetByCode]
    public RecordCardType cardType;

    /// <summary>The row's number, from 1.</summary>
    [SetByCode]
    public int CurrentIndex;

    readonly List<JiPaiQiCard> cardList = [];

    public List<JiPaiQiCard> GetCardList() => cardList;

    public void Refresh()
    {
        foreach (var cell in cardList)
            cell.SetCardNumber();
        numTxt.Value = $"{cardList.Sum(cell => cell.Num)}";
        cardTypeImage.Sprite = $"recard_num_word_0{(int)cardType}";
        bgImage.Object.SetActive(CurrentIndex % 2 == 1);
    }
}
