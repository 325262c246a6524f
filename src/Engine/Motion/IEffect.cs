namespace Lumora.Engine;

/// <summary>A 2D or 3D effect, as seen by the components that sequence effects, set their speed and clean them up.</summary>
public interface IEffect
{
    Transform Transform { get; }

    /// <summary>Playback speed; 1 is as authored.</summary>
    float Speed { get; set; }

    /// <summary>True once it has played to its end; never for a looping effect.</summary>
    bool Over { get; }

    /// <summary>Plays it from the beginning.</summary>
    void Restart();
}
