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
        var file = Path.Combine(folder, "server.pfx");
        if (!File.Exists(file))
            WholeFile.Write(file, Make(), secret: true);
        var certificate = Read(file);
        var (secrets, fingerprint) = (new Secrets(folder), FingerprintOf(certificate));
        if (secrets.Find(SecretName) is { } known && known != fingerprint)
            wzLog.Warn(nameof(LinkCertificate), $"{file} is a new one. Players on other machines need the new secrets.json.");
        secrets.Set(SecretName, fingerprint);
        return certificate;
    }

    /// <summary>The fingerprint that the secrets in a client's data folder hold; null without one.</summary>
    public static string? TrustedIn(string folder) => new Secrets(folder).Find(SecretName);

    public static string FingerprintOf(X509Certificate certificate) => certificate.GetCertHashString(HashAlgorithmName.SHA256);

    static X509Certificate2 Read(string file)
    {
        try
        {
            return X509CertificateLoader.LoadPkcs12FromFile(file, password: null);
        }
        catch (CryptographicException e)
        {
            throw new InvalidDataException($"{file} is damaged. Put back a copy, or delete it: then all players need the new secrets.json.", e);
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
