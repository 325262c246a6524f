namespace Lumora.Engine;

/// <summary>A sound or piece of music, for <see cref="Platform.IAudioDevice"/>.</summary>
public sealed record SoundClip(string Name, string File);
