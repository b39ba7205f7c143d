"""Makes vectors.json with libsodium and OpenSSL, so that the vault is tested against other programs than its own.

    python3 core/lib/vault/makeVectors.py > core/lib/vault/vectors.json
"""

import ctypes
import ctypes.util
import hashlib
import json
from base64 import b64encode

sodium = ctypes.CDLL(ctypes.util.find_library("sodium"))
assert sodium.sodium_init() >= 0

TAG = 16


def base64(data):
    return b64encode(data).decode()


def fixed(name, length):
    return hashlib.sha256(name.encode()).digest()[:length]


def as_json(value):
    return json.dumps(value, ensure_ascii=False, separators=(",", ":")).encode()


def secretbox(message, nonce, key):
    sealed = ctypes.create_string_buffer(len(message) + TAG)
    assert sodium.crypto_secretbox_easy(sealed, message, ctypes.c_ulonglong(len(message)), nonce, key) == 0
    return sealed.raw


def box(message, nonce, recipient, sender):
    sealed = ctypes.create_string_buffer(len(message) + TAG)
    assert sodium.crypto_box_easy(sealed, message, ctypes.c_ulonglong(len(message)), nonce, recipient, sender) == 0
    return sealed.raw


def public_key_of(private_key):
    public_key = ctypes.create_string_buffer(32)
    assert sodium.crypto_scalarmult_base(public_key, private_key) == 0
    return public_key.raw


def derive(password, salt):
    return hashlib.pbkdf2_hmac("sha256", password.encode(), salt, 100_000, 32)


def sealed_value(value, nonce, key):
    return {"value": value, "encrypted": base64(secretbox(as_json(value), nonce, key)), "iv": base64(nonce)}


password = "Grüne Fähre 47 🔑"
salt, private_key, sender, vault_key = (fixed(name, 32) for name in ("salt", "private key", "sender", "vault key"))
key_nonce, wrap_nonce, field_nonce, item_nonce = (fixed(name, 24) for name in ("key", "wrap", "field", "item"))
public_key = public_key_of(private_key)
wrapped = {
    "encrypted": base64(box(as_json(base64(vault_key)), wrap_nonce, public_key, sender)),
    "nonce": base64(wrap_nonce),
    "sender_public_key": base64(public_key_of(sender)),
}
item = {"name": "Map tiles", "username": "mara", "password": 'a"b\\c é 密', "url": "https://maps.example", "notes": ""}

print(
    json.dumps(
        {
            "password": password,
            "salt": base64(salt),
            "publicKey": base64(public_key),
            "privateKey": base64(private_key),
            "sealedPrivateKey": base64(key_nonce + secretbox(private_key, key_nonce, derive(password, salt))),
            "vaultKey": base64(vault_key),
            "wrappedKey": as_json(wrapped).decode(),
            "field": sealed_value("hunter2 – ü", field_nonce, vault_key),
            "item": sealed_value(item, item_nonce, vault_key),
            "personalKey": base64(derive(base64(private_key), public_key)),
        },
        ensure_ascii=False,
        indent=2,
    )
)
