namespace Lumora.Engine.Platform;

/// <summary>Milliseconds that a frame spent in the game's code and in drawing.</summary>
public readonly record struct FrameTiming(double Cpu, double Render);
