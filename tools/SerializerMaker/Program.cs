// Writes the precompiled serializers of the backend's records to the working folder. Publishing runs it; see Serializers.targets.
using Nimbral.Common.Protobuf;
using Vantor.Common.User;

FormatterUtil.RegisterAssembly(typeof(PublicVantorUserMetadata).Assembly);
Generator.Generate(FormatterUtil.PrecompiledName, outputDirectories: [], FormatterUtil.Assemblies);
