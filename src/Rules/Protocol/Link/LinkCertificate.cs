using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Vantorel;

/// <summary>
/// What a server proves itself with over the network. No authority vouches for it: clients know its fingerprint from their secrets.
/// The private key stays in a file of its own, so that no player who was given the secrets can pose as the server.
/// </summary>
public static class LinkCertificate
{
    const string SecretName = "server_fingerprint";

    /// <summary>The certificate in a server's data folder, made at the first time. Its fingerprint joins the secrets there.</summary>
    public static X509Certificate2 OfServer(string folder)
    {
        var (file, copy) = (Path.Combine(folder, "server.pfx"), Path.Combine(folder, "server.good.pfx"));
        if (!File.Exists(file) && !File.Exists(copy))
            WholeFile.Write(file, Make(), secret: true);
        var certificate = Read(file, copy) ?? Read(copy, file)
            ?? throw new InvalidDataException($"{file} is damaged. Put back a copy, or delete it and {copy}: then all players need the new secrets.json.");
        var (secrets, fingerprint) = (new Secrets(folder), FingerprintOf(certificate));
        if (secrets.Find(SecretName) is { } known && known != fingerprint)
            wzLog.Warn(nameof(LinkCertificate), $"{file} is a new one. Players on other machines need the new secrets.json.");
        secrets.Set(SecretName, fingerprint);
        return certificate;
    }

    /// <summary>The fingerprint that the secrets in a client's data folder hold; null without one.</summary>
    public static string? TrustedIn(string folder) => new Secrets(folder).Find(SecretName);

    public static string FingerprintOf(X509Certificate certificate) => certificate.GetCertHashString(HashAlgorithmName.SHA256);

    // Null when it is damaged or gone. With a new one, the players would take the server for a stranger, so the other file gets the same.
    static X509Certificate2? Read(string file, string other)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            var content = File.ReadAllBytes(file);
            var certificate = X509CertificateLoader.LoadPkcs12(content, password: null);
            if (!File.Exists(other) || !content.AsSpan().SequenceEqual(File.ReadAllBytes(other)))
                TryWrite(other, content);
            return certificate;
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    static void TryWrite(string file, byte[] content)
    {
        try
        {
            WholeFile.Write(file, content, secret: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(nameof(LinkCertificate), $"{file} can't be written yet: {e.Message}");
        }
    }

    static byte[] Make()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var now = DateTimeOffset.UtcNow;
        using var certificate = new CertificateRequest($"CN={LinkMessage.ZONE}", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(now.AddDays(-1), now.AddYears(100));
        return certificate.Export(X509ContentType.Pkcs12);
    }
}
