using System.Security.Cryptography;
using System.Text;

namespace GameBase.UtilsExt;

/// <summary>Encrypts texts with AES in ECB mode, written as Base64. Keys have 16, 24 or 32 bytes in UTF-8.</summary>
public sealed class DataEncryption
{
    private const string KeyCharacters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    private static readonly Lazy<DataEncryption> Shared = new(() => new DataEncryption());

    /// <summary>A key for callers without one of their own. Unless it is set, each run has another one.</summary>
    public string strkeyValue = RandomNumberGenerator.GetString(KeyCharacters, 32);

    public static DataEncryption Instance => Shared.Value;

    public string EncryptionContent(string ContentInfo, string strkey)
    {
        using var aes = WithKey(strkey);
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(ContentInfo), PaddingMode.PKCS7));
    }

    public string DecipheringContent(string encryptionContent, string strkey)
    {
        using var aes = WithKey(strkey);
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(encryptionContent), PaddingMode.PKCS7));
    }

    private static Aes WithKey(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
