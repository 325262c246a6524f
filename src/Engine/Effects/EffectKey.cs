namespace Lumora.Engine.Effects;

/// <summary>Identifies a cached drawing by all that changes its look.</summary>
readonly record struct EffectKey(string Kind, string Text = "", string Style = "", float Gap = 0);
