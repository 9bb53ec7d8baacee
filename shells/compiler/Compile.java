import com.sun.source.util.JavacTask;
import java.io.File;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;
import java.util.stream.Stream;
import javax.tools.Diagnostic;
import javax.tools.JavaCompiler;
import javax.tools.StandardJavaFileManager;
import javax.tools.ToolProvider;

/**
 * Compiles the sources in a folder and tells their errors alone: the libraries around them are there only as far as these
 * sources need them. "java -cp CLASSES Compile.java FOLDER LIBRARIES".
 */
class Compile {

    public static void main(String[] arguments) throws IOException {
        List<File> sources;
        try (Stream<Path> files = Files.walk(Path.of(arguments[0]))) {
            sources = files.filter(file -> file.toString().endsWith(".java")).map(Path::toFile).sorted().toList();
        }
        JavaCompiler compiler = ToolProvider.getSystemJavaCompiler();
        StandardJavaFileManager manager = compiler.getStandardFileManager(null, null, null);
        int[] errors = { 0 };
        List<String> options = List.of(
            "-sourcepath", arguments[1],
            "-classpath", System.getProperty("java.class.path"),
            "-encoding", "UTF-8",
            "-proc:none",
            // Else the libraries' own errors would use up what the compiler tells, or keep it from looking any further.
            "-Xmaxerrs", "1000000",
            "-XDshould-stop.ifError=FLOW"
        );
        JavacTask task = (JavacTask) compiler.getTask(
            null,
            manager,
            found -> {
                boolean isOurs = found.getSource() != null && sources.contains(new File(found.getSource().getName()));
                if (isOurs && found.getKind() == Diagnostic.Kind.ERROR) {
                    errors[0]++;
                    System.err.println(found.getSource().getName() + ":" + found.getLineNumber() + ": " + found.getMessage(null));
                }
            },
            options,
            null,
            manager.getJavaFileObjectsFromFiles(sources)
        );
        task.parse();
        task.analyze();
        System.out.println(sources.size() + " Java files, " + errors[0] + " errors");
        System.exit(errors[0] > 0 || sources.isEmpty() ? 1 : 0);
    }
}
