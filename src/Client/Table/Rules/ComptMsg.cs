namespace Lumora.Client.Table;

public static class ComptMsg
{
    public const string LOAD_COMPT = "load_compt";
}
