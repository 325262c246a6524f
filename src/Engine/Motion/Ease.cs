namespace Lumora.Engine;

/// <summary>Easing function: maps elapsed time (0 to 1) to progress. The default is quadratic ease-out.</summary>
public delegate float Ease(float part);
