package com.dravonix.marivo;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.Properties;

/** Texts in a file that only its owner can read. */
final class Keychain {
    private static final Path FILE = Path.of(System.getProperty("host.data"), "keychain");

    private Keychain() {
    }

    static synchronized Properties load() {
        Properties entries = new Properties();
        if (Files.exists(FILE)) {
            try (var reader = Files.newBufferedReader(FILE)) {
                entries.load(reader);
            } catch (IOException failure) {
                throw new UncheckedIOException(failure);
            }
        }
        return entries;
    }

    /** A null value removes the entry. */
    static synchronized void set(String key, String value) {
        Properties entries = load();
        if (value == null) {
            entries.remove(key);
        } else {
            entries.setProperty(key, value);
        }
        try {
            var ownerOnly = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rw-------"));
            Path beside = Files.createTempFile(FILE.getParent(), "keychain", null, ownerOnly);
            try (var writer = Files.newBufferedWriter(beside)) {
                entries.store(writer, null);
            }
            Files.move(beside, FILE, StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException failure) {
            throw new UncheckedIOException(failure);
        }
    }
}
