/*
 * Checks how the game's tables get from signed, encrypted files to typed rows. ConfigUtil hands
 * out whole tables, FileHelper.Decode verifies and opens a file, SignedFile seals one with a key
 * made in the test, and TableDataBase.Read turns JSON into rows. Failures that don't throw are
 * read from the Errors of the test's own TestGame.
 */
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow.Tests;

public sealed class TableTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_table_that_the_game_reads_stands_ready_before_anything_is_loaded()
    {
        Assert.Equal("Gold", ConfigUtil.ConfigItemData["Gold"].Id);
        Assert.Equal(5, ConfigUtil.ConfigItemData["Gold"].Type);
        Assert.Same(ConfigUtil.ConfigItemData, ConfigUtil.ConfigItemData);
        Assert.True(ConfigUtil.ConfigLevelData[1].Score_star3 > ConfigUtil.ConfigLevelData[1].Score_star1);
        Assert.Equal(ConfigUtil.ConfigLevelData.Count, ChapterHelper.MaxLevelId);
        Assert.Equal(ChapterHelper.MaxChapterId, ChapterHelper.GetChapterId(ChapterHelper.MaxLevelId));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_table_without_a_file_fails_once_and_is_empty_from_then_on()
    {
        // The order matters: the first access throws, the second gets an empty table.
        Assert.Throws<InvalidDataException>(() => ConfigUtil.ConfigPetRoomData);
        Assert.Empty(ConfigUtil.ConfigPetRoomData);
    }

    [Fact]
    public void A_table_that_was_changed_is_not_read()
    {
        byte[] file = GameManager.BuiltIn.Load<DataAsset>("ConfigItem_TableData")!.Bytes;
        Assert.Contains("\"ConfigItem_TableData\"", Encoding.UTF8.GetString(FileHelper.Decode(file)!));
        // These are the first and last bytes of the 128-byte signature and of the encrypted blocks
        // behind it; one flipped bit in either must be noticed.
        foreach (int place in (int[])[0, 127, 128, file.Length - 1])
        {
            byte[] changed = [.. file];
            changed[place] ^= 1;
            Assert.Null(FileHelper.Decode(changed));
        }
        Assert.Null(FileHelper.Decode(file[..100]));
        // Four flipped bits and the file cut to 100 bytes make five errors; an empty file has its
        // own message.
        Assert.Equal(5, game.Errors.Count(error => error.StartsWith("A signed file was changed")));
        Assert.Null(FileHelper.Decode([]));
        Assert.Contains("A signed file is empty: build the content again", game.Errors);
    }

    /// <summary>
    /// Padding adds 1 to 16 bytes: 31 become 32, but 32 already fill their blocks and become 48.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(31, 32)]
    [InlineData(32, 48)]
    public void A_signed_file_is_the_signature_of_every_RSA_library_and_whole_blocks(int length, int blocks)
    {
        using var rsa = RSA.Create(1024);
        using Aes cipher = SignedFile.CipherOf("leaf");
        byte[] plain = [.. Enumerable.Range(0, length).Select(i => (byte)i)], file = SignedFile.Seal(plain, cipher, new RsaKey(rsa.ToXmlString(true)));
        Assert.Equal(128 + blocks, file.Length);
        Assert.Equal(plain, SignedFile.Decrypt(cipher, file.AsSpan(128)));
        // The signature covers the encrypted blocks, not the plain bytes.
        Assert.True(rsa.VerifyData(file, 128, blocks, file[..128], HashAlgorithmName.MD5, RSASignaturePadding.Pkcs1));
    }

    /// <summary>
    /// Rows without an Id or with a repeated one are kept, missing Datas mean no rows, and -1
    /// stands for a table of another class.
    /// </summary>
    [Theory]
    [InlineData("""{"Datas":[{"Id":"a","Value":"1"},{"Value":"no key","Other":3},{"Id":"a","Value":"2"}],"TableName":"ConfigGlobal_TableData"}""", 3)]
    [InlineData("""{"TableName":"ConfigGlobal_TableData"}""", 0)]
    [InlineData("""{"TableName":"SomethingElse","Datas":[{"Id":"a"}]}""", -1)]
    public void A_table_s_rows_are_of_the_class_that_belongs_to_its_name(string json, int rows)
    {
        TableDataBase table = TableDataBase.Read(Encoding.UTF8.GetBytes(json));
        Assert.Equal(rows, table is TableData<ConfigGlobal> known ? known.Datas.Length : -1);
    }
}
