-- Published versions of the application, the same for every organisation.
create table safety_releases (
  version text primary key,
  release_type text not null check (release_type in ('PATCH', 'MINOR', 'MAJOR', 'SECURITY')),
  -- Whoever runs an older version has to take this one.
  mandatory boolean not null default false,
  summary_en text not null,
  summary_ar text not null,
  notes_en text not null,
  notes_ar text not null,
  published_at timestamptz not null default now()
);

-- Where each platform gets a version; none until it is published there.
create table safety_release_downloads (
  version text not null references safety_releases,
  platform text not null check (platform in ('WEB', 'ANDROID', 'WINDOWS')),
  url text not null check (url ~ '^https://'),
  primary key (version, platform)
);

alter table safety_releases enable row level security;
alter table safety_release_downloads enable row level security;

-- A version's numbers, which compare as versions do; null for what is none.
create function private.version_numbers(p_version text) returns int[]
language sql immutable set search_path = public, pg_temp as $$
  select array[parts[1]::int, coalesce(parts[2], '0')::int, coalesce(parts[3], '0')::int]
  from regexp_match(trim(p_version), '^v?(\d{1,4})(?:\.(\d{1,4}))?(?:\.(\d{1,6}))?$') parts
  where parts is not null
$$;
alter table safety_releases add check (private.version_numbers(version) is not null);

create function get_norva_site_safety_update_status(p_installed_version text, p_platform text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_installed int[] := private.version_numbers(p_installed_version);
  v_latest safety_releases;
begin
  perform private.any_member();
  if v_installed is null then
    raise exception 'INVALID INSTALLED VERSION';
  elsif (p_platform in ('WEB', 'ANDROID', 'WINDOWS')) is not true then
    raise exception 'INVALID PLATFORM';
  end if;
  select * into v_latest from safety_releases order by private.version_numbers(version) desc limit 1;
  return json_build_object(
    'updateAvailable', coalesce(private.version_numbers(v_latest.version) > v_installed, false),
    'mandatory', exists (
      select from safety_releases where mandatory and private.version_numbers(version) > v_installed
    ),
    'latest', case when v_latest.version is not null then json_build_object(
      'version', v_latest.version, 'summaryEn', v_latest.summary_en, 'summaryAr', v_latest.summary_ar,
      'notesEn', v_latest.notes_en, 'notesAr', v_latest.notes_ar, 'publishedAt', v_latest.published_at,
      'releaseType', v_latest.release_type
    ) end,
    'downloadUrl', (
      select url from safety_release_downloads where version = v_latest.version and platform = p_platform
    ),
    'installedVersion', p_installed_version,
    'checkedAt', now()
  );
end
$$;
grant execute on function get_norva_site_safety_update_status to authenticated;
