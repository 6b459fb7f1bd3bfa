using System.Collections;
using System.Text;

// Types that scripts get from members but that cannot carry the mark themselves.
[assembly: ForScripts(typeof(p_fashion_style))]
[assembly: ForScripts(typeof(ICollection), Name = "CoreList", Only = "Count")]
[assembly: ForScripts(typeof(DateTime), Only = "Year Month Day Hour Minute Second DayOfWeek ToString")]
[assembly: ForScripts(typeof(Encoding), Only = "ASCII UTF8 Unicode GetEncoding")]
[assembly: ForScripts(typeof(DirectoryInfo), Only = "FullName")]
[assembly: ForScripts(typeof(MemoryStream), Only = "Position ToArray")]
