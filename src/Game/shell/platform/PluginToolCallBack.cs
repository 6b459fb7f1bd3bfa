/// <summary>Marks the object that hears the platform, so that others can add their components to it.</summary>
public sealed class PluginToolCallBack : SingletonComponent<PluginToolCallBack>;
