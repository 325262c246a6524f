namespace Lumora.Client.Economy;

/// <summary>An item to display; of a dress-up item the icon is a picture's address. Not built yet.</summary>
public class BaseItemInfo
{
    public int id;
    public string name = "",
        desc = "",
        icon = "";
    public bool isCloth;

    public virtual long GetDisplayCnt() => 0;
}
