-- Keys of outside services are kept encrypted. What opens them lies in the project's vault, apart from the records.
select vault.create_secret(encode(extensions.gen_random_bytes(32), 'hex'), 'norva_encryption_key');

create function private.encryption_key() returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_key text := (select decrypted_secret from vault.decrypted_secrets where name = 'norva_encryption_key');
begin
  if v_key is null then
    raise exception 'ENCRYPTION MATERIAL NOT CONFIGURED';
  end if;
  return v_key;
end
$$;

create function private.seal(p_secret text) returns bytea
language sql volatile set search_path = public, pg_temp as $$
  select extensions.pgp_sym_encrypt(p_secret, private.encryption_key(), 'cipher-algo=aes256')
$$;

create function private.unseal(p_sealed bytea) returns text
language sql stable set search_path = public, pg_temp as $$
  select extensions.pgp_sym_decrypt(p_sealed, private.encryption_key())
$$;
