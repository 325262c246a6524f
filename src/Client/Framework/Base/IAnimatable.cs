namespace Lumora.Client.Framework;

/// <summary>Something that the main controller advances once a frame.</summary>
public interface IAnimatable
{
    void AdvanceTime();
}
