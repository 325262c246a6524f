namespace Lumora.Client.Economy;

/// <summary>A request for a carnival dialog; its <see cref="type"/> says which of the other fields count.</summary>
public sealed class CarnivalWindowParam
{
    /// <summary>A <see cref="CarnivalWindowType"/>.</summary>
    public string type = "";

    /// <summary>The text of a message.</summary>
    public string Tips1 = "";

    /// <summary>The lottery's rules.</summary>
    public string Rule = "";

    /// <summary>Is sent with a claimed phone top-up.</summary>
    public string Address = "";

    /// <summary>The query with which the mini-program is launched.</summary>
    public string MiniGameParam = "";

    /// <summary>Golden beans to announce.</summary>
    public long RewardNum;
}
