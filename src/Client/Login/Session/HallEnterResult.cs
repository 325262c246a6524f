/*
 * Outcomes of entering from the hall; Success, listed first, is the default value.
 */
namespace Lumora.Client.Login;

public enum HallEnterResult
{
    Success,
    TimeWrong,
    CoinWrong,
    Locked,
}
