namespace Lumora.Engine;

/// <summary>Something a routine can wait for: a load, a download, another routine.</summary>
public interface IOperation
{
    bool Done { get; }
}
