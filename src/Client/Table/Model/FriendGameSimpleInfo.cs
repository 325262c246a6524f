/*
 * Immutable record of three numbers; two are equal when all match.
 */
namespace Lumora.Client.Table;

public sealed record FriendGameSimpleInfo(int winNum, int loseNum, int battleId);
