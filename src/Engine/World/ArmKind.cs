/*
 * Tells two kinds of arm apart; a default value means Woman.
 */
namespace Lumora.Engine.World;

public enum ArmKind
{
    Woman,
    Man,
}
