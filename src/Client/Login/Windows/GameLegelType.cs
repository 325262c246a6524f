/*
 * Selects the text that LegalTexts loads and the title GameLegalWindow shows.
 */
namespace Lumora.Client.Login;

public enum GameLegelType
{
    UserLegal,
    PrivateLegal,
    Logout,
    PayLegal,
    AgeTips,
}
