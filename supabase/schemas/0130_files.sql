-- Pictures that everyone may see, and papers that are opened through links which soon end.
insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types)
select id, id, is_public, megabytes * 1024 * 1024, '{image/png, image/jpeg, image/webp}'::text[] || case
  when is_public then '{image/gif}'::text[]
  else '{
    application/pdf,
    application/msword,
    application/vnd.openxmlformats-officedocument.wordprocessingml.document,
    application/vnd.ms-excel,
    application/vnd.openxmlformats-officedocument.spreadsheetml.sheet
  }'::text[]
end
from (values
  ('user-avatars', true, 5),
  ('organization-logos', true, 5),
  ('reference-library-sources', false, 50),
  ('task-evidence', false, 10)
) bucket (id, is_public, megabytes);

-- A stored file is never replaced, so there are no policies for updates.

create policy "members add their own avatar" on storage.objects for insert to authenticated with check (
  bucket_id = 'user-avatars'
  and storage.foldername(name) = array['users', (select id from private.find_member())::text]
);

create policy "owners add their organisation's logo" on storage.objects for insert to authenticated with check (
  bucket_id = 'organization-logos'
  and storage.foldername(name) = array['organizations', (select private.my_organization())::text]
  and (select role from private.find_member()) = 'owner'
);

create policy "owners add their references' sources" on storage.objects for insert to authenticated with check (
  bucket_id = 'reference-library-sources'
  and (storage.foldername(name))[1] = (select private.my_organization())::text
  and (select role from private.find_member()) = 'owner'
);

create policy "members read their references' sources" on storage.objects for select to authenticated using (
  bucket_id = 'reference-library-sources'
  and (storage.foldername(name))[1] in ('global', (select private.my_organization())::text)
  and (select private.my_organization()) is not null
);

-- The public address of a file of this folder, built anew from the project's own address, which every token names:
-- colleagues' browsers would ask a foreign one for the picture.
create function private.public_address(p_address text, p_folder text) returns text
language plpgsql stable set search_path = public, pg_temp as $$
declare
  v_path text := substring(p_address from '/storage/v1/object/public/(' || p_folder || '/[^/?#]+)$');
begin
  if v_path is null then
    raise exception 'FILE PATH IS NOT IN YOUR FOLDER';
  end if;
  return concat(regexp_replace(auth.jwt() ->> 'iss', '/auth/v1/?$', ''), '/storage/v1/object/public/', v_path);
end
$$;

-- Shows the caller's colleagues this picture, from the caller's own folder.
create function set_norva_site_safety_user_avatar(p_avatar_url text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  update users set avatar_url = private.public_address(p_avatar_url, 'user-avatars/users/' || me.id)
  where id = me.id;
  return json_build_object('success', true);
end
$$;

-- Shows the organisation this logo, from its own folder.
create function set_norva_site_safety_organization_logo(p_logo_url text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'NOT AUTHORIZED');
begin
  update organizations
  set logo_url = private.public_address(p_logo_url, 'organization-logos/organizations/' || me.organization_id)
  where id = me.organization_id;
  return json_build_object('success', true);
end
$$;
grant execute on function set_norva_site_safety_user_avatar, set_norva_site_safety_organization_logo to authenticated;
