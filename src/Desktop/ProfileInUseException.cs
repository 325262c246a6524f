/*
 * Signals a held profile lock; catch it before its base, IOException.
 */
namespace Lumora.Desktop;

public sealed class ProfileInUseException(Exception cause)
    : IOException("The game already runs with this profile. Close it, or start as another player with --profile NAME.", cause);
