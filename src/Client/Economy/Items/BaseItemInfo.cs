namespace Lumora.Client.Economy;

/// <summary>A catalogue entry: a currency, an item card or a dress-up item. The icon of a dress-up item is a picture's address.</summary>
public class BaseItemInfo(int id = 0, string name = "", string desc = "", string icon = "", bool isCloth = false)
{
    public int id = id;
    public string name = name,
        desc = desc,
        icon = icon;
    public bool isCloth = isCloth;

    long displayCnt;

    public virtual long GetDisplayCnt() => displayCnt;

    /// <summary>Entries are shared, so set the count just before showing one.</summary>
    public void SetDisplayCnt(long count) => displayCnt = count;
}
