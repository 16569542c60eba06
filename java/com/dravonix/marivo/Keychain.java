package com.dravonix.marivo;

import java.io.File;
import java.io.IOException;
import java.io.StringReader;
import java.io.UncheckedIOException;
import java.nio.charset.CharacterCodingException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.StandardOpenOption;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.Properties;

/** Keeps texts in a file that only its owner can read, and in a copy of this file, in case the file is damaged. */
final class Keychain {
    private static final Path FOLDER = Path.of(System.getProperty("host.data"));
    private static final Path FILE = FOLDER.resolve("keychain");
    private static final Path COPY = FOLDER.resolve("keychain.copy");

    private Keychain() {
    }

    static synchronized Properties load() {
        try {
            for (Path file : new Path[] {FILE, COPY}) {
                if (Files.exists(file)) {
                    Properties entries = read(file);
                    if (!entries.isEmpty()) {
                        return entries;
                    }
                    setAside(file);
                }
            }
            return new Properties();
        } catch (IOException failure) {
            throw new UncheckedIOException(failure);
        }
    }

    /** Reads a file's entries; none if it is empty or damaged. If the last line break is missing, the file was cut short. */
    private static Properties read(Path file) throws IOException {
        Properties entries = new Properties();
        try {
            String text = Files.readString(file);
            if (text.endsWith("\n")) {
                entries.load(new StringReader(text));
            }
        } catch (CharacterCodingException | IllegalArgumentException damage) {
            entries.clear();
        }
        return entries;
    }

    /** Renames a damaged file. If the folder can't be written, the file stays and is skipped each time. */
    private static void setAside(Path file) {
        System.err.println(file + " is damaged");
        file.toFile().renameTo(new File(file + ".damaged"));
    }

    /** Sets an entry, or removes it if the value is null. */
    static synchronized void set(String key, String value) {
        Properties entries = load();
        if (value == null) {
            entries.remove(key);
        } else {
            entries.setProperty(key, value);
        }
        try {
            // The copy is written first, so that it never has an entry that was already removed from the file.
            write(entries, COPY);
            write(entries, FILE);
        } catch (IOException failure) {
            throw new UncheckedIOException(failure);
        }
    }

    private static void write(Properties entries, Path file) throws IOException {
        var ownerOnly = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rw-------"));
        Path beside = Path.of(file + ".new");
        Files.deleteIfExists(beside); // left by a full disk or a power loss
        Files.createFile(beside, ownerOnly);
        try (var writer = Files.newBufferedWriter(beside, StandardOpenOption.SYNC)) {
            entries.store(writer, null);
        }
        Files.move(beside, file, StandardCopyOption.ATOMIC_MOVE);
    }
}
