using System.Text;

namespace ZRQ.Tests;

public sealed class ResultTests : SdkTest
{
    [Theory]
    [InlineData(200, """{"RESULT":"OK","extra":[1]}""", true, null)]
    [InlineData(204, "", true, null)]
    [InlineData(200, "<html>", false, null)]
    [InlineData(200, """{"result":"ok"}""", true, "Undefined.Undefined - ")]
    [InlineData(500, """{"result":"OK"}""", true, "Undefined.Undefined - ")]
    [InlineData(200, "", true, "InvalidNetworkResponse.NoResponseBody - ")]
    [InlineData(500, """{"result":"Fai""", true, "InvalidNetworkResponse.MalformedJSON - ")]
    [InlineData(200, "{\"result\":\"OK\"", true, "InvalidNetworkResponse.MalformedJSON - ")]
    [InlineData(200, """{"result":"OK"}{""", true, "InvalidNetworkResponse.MalformedJSON - ")]
    [InlineData(204, "[]", true, "InvalidNetworkResponse.MalformedJSON - ")]
    [InlineData(502, """{"message":"gateway","errorCode":"ua"}""", true, "Undefined.Undefined - ")]
    [InlineData(418, """{"error":{"category":"NotFound"}}""", false, "Undefined.Undefined - ")]
    [InlineData(500, """{"error":{"category":"internal-error","subCategory":"db-error","details":"down"}}""", true, "InternalError.DBError - down")]
    [InlineData(404, """{"error":{"category":"NOTFOUND","subCategory":"1","details":"d"}}""", true, "NotFound.Undefined - d")]
    [InlineData(404, """{"error":{"subCategory":"no-account","details":"d"}}""", true, "Undefined.Undefined - d")]
    [InlineData(400, """{"errorCode":"bad-input","errorMessage":"Invalid name: x"}""", true, "InvalidInput.InvalidFormat - Invalid name: x")]
    [InlineData(400, """{"errorCode":"ua","errorMessage":"m","details":"d"}""", true, "BadUserInput.UA - d")]
    public void Classifies_responses(int status, string body, bool expectsJson, string? expectedError)
    {
        var result = new TestService(Create()).Parse(Response(status, body), null, expectsJson).GetResultObject();

        Assert.Equal(expectedError is null, result.Success);
        Assert.Equal(expectedError is null ? null : $"{expectedError} - {body}", result.Error?.ToString());
        Assert.Equal(result.Error == Error.InvalidNetworkResponse.MalformedJSON ? 1 : 0, Log.Count);
    }

    [Fact]
    public void Decodes_a_payload_and_leaves_its_dates_to_the_caller()
    {
        var service = new TestService(Create());

        var parser = service.Parse<DatedBody>(Response(200, """{"requestId":"r1","result":"OK","created":"2020-05-01T14:00:00+02:00"}"""), null);

        Assert.Equal("r1", parser.GetResultObject().RequestId);
        Assert.Equal("2020-05-01T14:00:00+02:00", parser.ParseResponse()?.Created);
        Assert.Equal(new DateTime(2020, 5, 1, 12, 0, 0), service.ParseDateTime(parser.ParseResponse()?.Created, "Get", "created", null));
        Assert.Null(service.ParseDateTime("soon", "Get", "created", null));
        Assert.EndsWith("Error parsing created in Account.Get result. Invalid format: soon", LogText);
    }

    [Theory]
    [InlineData("not-authorized", "found no account connected to x", Error.NotFound.NoAccount)]
    [InlineData("not-authorized", "Expired session token.", Error.NotAuthorized.ExpiredSessionToken)]
    [InlineData("not-authorized", null, Error.NotAuthorized.ForbiddenAccess)]
    [InlineData("duplicate-entry", "Document x exists", Error.DuplicateEntry.DocumentExists)]
    [InlineData("bad-input", "Attribute fileName.fileExtension is invalid. It should be zip", Error.InvalidInput.InvalidType)]
    [InlineData("bad-input", "other", Error.BaseCategory.Undefined)]
    [InlineData("not-found", "Document x", Error.BaseCategory.Undefined)]
    [InlineData("Not-Found", "No matching document", Error.BaseCategory.Undefined)]
    [InlineData(null, null, Error.BaseCategory.Undefined)]
    public void Translates_legacy_errors(string? code, string? message, Enum expected) =>
        Assert.Equal(expected, OldErrorToNewErrorTransformer.Transform(code, message));

    [Fact]
    public void Every_legacy_entry_is_reachable()
    {
        Assert.Equal(58, OldErrorToNewErrorTransformer.TransformMap.Count);
        Assert.All(OldErrorToNewErrorTransformer.TransformMap, entry =>
            Assert.Equal(entry.Value, OldErrorToNewErrorTransformer.Transform(entry.Key.Code, entry.Key.Message?.Replace("*", "anything"))));
    }

    [Fact]
    public void Errors_compare_by_enum_and_not_by_number()
    {
        var error = new Error(Error.NotFound.NoAccount, "d", "r");

        Assert.True(error == Error.NotFound.NoAccount && Error.BaseCategory.NotFound == error);
        Assert.True(error != Error.NotFound.NoDocument && error != Error.BaseCategory.NotAuthorized);
        Assert.True(error != Error.NotAuthorized.ExpiredRefreshToken && error != null);
        Assert.Equal("Undefined.Undefined -  - r", new Error(Error.BaseCategory.NotFound, "d", "r").ToString());
    }

    [Fact]
    public void The_mapper_falls_back_from_sub_category_to_category()
    {
        var mapper = new ErrorMapper<string>();
        mapper.AddMapping(Error.NotFound.NoAccount, "account");
        mapper.AddMapping(Error.BaseCategory.NotFound, "missing");
        mapper.AddMapping(Error.BaseCategory.Undefined, "unknown");

        Assert.Equal("account", mapper[new Error(Error.NotFound.NoAccount, "", "")]);
        Assert.Equal("missing", mapper[new Error("notfound", "new", "", "")]);
        Assert.Null(mapper[new Error(Error.BadInput.BadInput, "", "")]);
        Assert.Throws<ArgumentException>(() => mapper.AddMapping(Error.NotFound.NoAccount, "again"));
    }

    [Fact]
    public void The_not_logged_in_failure_names_the_action()
    {
        var result = new TestService(Create()).NotLoggedIn<Result>("sync mods");

        AssertFails(Error.InvalidState.NotLoggedIn, result);
        Assert.Equal("In order to sync mods, you must first be logged in", result.Error?.Details);
    }

    [Fact]
    public void Writes_compact_json_with_fields_first_and_without_nulls()
    {
        var map = new Dictionary<string, object> { ["k\""] = new object?[] { -1, true, null, "\\\n\r\t\b\f\u001fé/" } };

        Assert.Equal("""{"k\"":[-1,true,null,"\\\n\r\t\b\f\u001Fé/"]}""", Json.Write(map));
        Assert.Equal("""{"result":"OK","Created":"c"}""", Json.Write(new DatedBody { Created = "c", result = "OK" }));
        Assert.Equal(
            """{"result":"Failure","error":{"category":"NotFound","subCategory":"NoMod"}}""",
            GenerateErrorBody(Error.NotFound.NoMod, null));
    }

    private static HTTP.Response Response(int status, string body) => new() { StatusCode = status, Body = Encoding.UTF8.GetBytes(body) };

    private sealed class DatedBody : _defaultHTTPBody
    {
        public string? Created { get; set; }
    }
}
