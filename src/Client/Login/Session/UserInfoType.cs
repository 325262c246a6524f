/*
 * Names three kinds of player data, numbered from 0 as declared.
 */
namespace Lumora.Client.Login;

public enum UserInfoType
{
    UserInfo,
    ChargeInfo,
    UserBag,
}
