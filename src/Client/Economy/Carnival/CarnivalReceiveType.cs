namespace Lumora.Client.Economy;

/// <summary>How a prize is delivered.</summary>
public static class CarnivalReceiveType
{
    public const int MAIL_IN_KIND = 1,
        TELEPHONE_BILI = 2,
        VIRTUAL_PROPS_MINIGAME = 3,
        VIRTUAL_PROPS_APP = 4;
}
