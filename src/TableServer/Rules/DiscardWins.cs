/*
 * Limits which hands may win on a discard; self-drawn wins are exempt.
 */
namespace Lumora.TableServer.Rules;

public enum DiscardWins
{
    No,
    NotChicken,
    All,
}
