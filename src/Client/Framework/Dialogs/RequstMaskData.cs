namespace Lumora.Client.Framework;

/// <summary>Seconds after which the mask closes by itself.</summary>
public sealed record RequstMaskData(float closeTime);
