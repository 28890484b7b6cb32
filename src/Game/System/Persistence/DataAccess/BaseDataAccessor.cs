namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>What readers and writers over a stored and a passing model have in common.</summary>
public abstract class BaseDataAccessor<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
{
    public TPersistentModel PersistentModel { get; } = persistentModel;

    public TTransientModel TransientModel { get; } = transientModel;
}

/// <inheritdoc/>
public abstract class BaseDataReader<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
    : BaseDataAccessor<TPersistentModel, TTransientModel>(persistentModel, transientModel), IDataReader;

/// <inheritdoc/>
public abstract class BaseDataWriter<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
    : BaseDataAccessor<TPersistentModel, TTransientModel>(persistentModel, transientModel), IDataWriter;
