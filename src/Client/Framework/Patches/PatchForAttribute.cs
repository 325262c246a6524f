using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Lumora.Client.Framework;

/// <summary>Names the one client build that a patch assembly may change; see <see cref="PatchLoader.BuildOf"/>.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class PatchForAttribute(string build) : Attribute
{
    public string Build => build;

    /// <summary>
    /// The build that an assembly targets, or null. Read from metadata, because a loaded assembly cannot be unloaded and may run its
    /// initialiser.
    /// </summary>
    public static string? ReadFrom(byte[] assembly)
    {
        using var image = new PEReader(new MemoryStream(assembly, writable: false));
        var metadata = image.GetMetadataReader();
        foreach (var attribute in metadata.GetAssemblyDefinition().GetCustomAttributes().Select(metadata.GetCustomAttribute))
        {
            if (attribute.Constructor.Kind != HandleKind.MemberReference)
                continue;
            var owner = metadata.GetMemberReference((MemberReferenceHandle)attribute.Constructor).Parent;
            if (owner.Kind != HandleKind.TypeReference)
                continue;
            if (metadata.GetString(metadata.GetTypeReference((TypeReferenceHandle)owner).Name) != nameof(PatchForAttribute))
                continue;
            var arguments = metadata.GetBlobReader(attribute.Value);
            arguments.ReadUInt16(); // every attribute's arguments begin with a fixed prolog
            return arguments.ReadSerializedString();
        }
        return null;
    }
}
