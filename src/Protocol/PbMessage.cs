namespace Protocol;

partial class PbMessage
{
    /// <summary>The client's number for the message, by the order in which it came. It is not sent.</summary>
    public int Order { get; set; }
}
