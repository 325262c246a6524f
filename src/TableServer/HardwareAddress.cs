using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Lumora.TableServer;

/// <summary>Reads the system's table of the neighbours' hardware addresses. Two routers may have one address, but never one of these.</summary>
static class HardwareAddress
{
    const string LinuxTable = "/proc/net/arp";

    /// <summary>What arrives at this port is thrown away.</summary>
    const int DiscardPort = 9;

    /// <summary>Empty when the system does not tell. If it has only not talked to the neighbour lately, it knows the address soon after.</summary>
    public static string Of(IPAddress neighbour)
    {
        var address =
            OperatingSystem.IsWindows() ? OnWindows(neighbour)
            : File.Exists(LinuxTable) ? OnLinux($"{neighbour}")
            : "";
        if (address.Any(sign => sign is not ('0' or ':')))
            return address;
        LookUp(neighbour);
        return "";
    }

    /// <summary>Before the system can send anything to a neighbour, it has to find out his hardware address.</summary>
    static void LookUp(IPAddress neighbour)
    {
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            socket.SendTo([], new IPEndPoint(neighbour, DiscardPort));
        }
        catch (SocketException) { } // the network has gone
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
