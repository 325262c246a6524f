namespace Lumora.Client.Login;

public sealed class VoucherData
{
    public int balance;
}
