using System.Buffers.Binary;
using System.Net;
using System.Runtime.InteropServices;

namespace Lumora.TableServer;

/// <summary>Reads the system's table of the neighbours' hardware addresses. Two routers may have one address, but never one of these.</summary>
static class HardwareAddress
{
    const string LinuxTable = "/proc/net/arp";

    /// <summary>Empty when the neighbour has not been talked to lately, or the system does not tell.</summary>
    public static string Of(IPAddress neighbour)
    {
        var address =
            OperatingSystem.IsWindows() ? OnWindows(neighbour)
            : File.Exists(LinuxTable) ? OnLinux($"{neighbour}")
            : "";
        return address.Any(sign => sign is not ('0' or ':')) ? address : "";
    }

    static string OnLinux(string neighbour) =>
        File.ReadLines(LinuxTable)
            .Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(columns => columns.Length > 3 && columns[0] == neighbour)
            .Select(columns => columns[3])
            .FirstOrDefault("");

    static string OnWindows(IPAddress neighbour)
    {
        // Each row: the card's index, the length of the hardware address and 8 bytes for it, the IP address, the kind.
        const int RowSize = 24,
            HardwareAt = 8,
            AddressAt = 16;
        var size = 0;
        GetIpNetTable(null, ref size, false);
        var table = new byte[size + 16 * RowSize]; // it may grow in between
        size = table.Length;
        if (GetIpNetTable(table, ref size, false) != 0)
            return "";
        var count = BinaryPrimitives.ReadInt32LittleEndian(table);
        for (var row = table.AsSpan(sizeof(int)); count-- > 0 && row.Length >= RowSize; row = row[RowSize..])
            if (new IPAddress(row.Slice(AddressAt, 4)).Equals(neighbour))
                return Convert.ToHexString(row.Slice(HardwareAt, 6));
        return "";
    }

    [DllImport("iphlpapi.dll")]
    static extern int GetIpNetTable(byte[]? table, ref int size, bool sorted);
}
