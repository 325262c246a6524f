namespace Lumora.Client.Table;

/// <summary>The two kinds of arm.</summary>
public enum HandGender
{
    Female,
    Male,
}
