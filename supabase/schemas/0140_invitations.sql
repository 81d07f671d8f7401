-- The code that an invited person was sent: a member, or someone of a contractor.
create table private.invitations (
  person_id uuid primary key,
  email text not null,
  code_hash text not null,
  expires_at timestamptz not null,
  redeemed boolean not null default false
);
create index on private.invitations (email);
alter table private.invitations enable row level security;

-- What somebody does again and again, such as guessing.
create table private.tries (
  key text not null,
  tried_at timestamptz not null default now()
);
create index on private.tries (key, tried_at);
create index on private.tries (tried_at);
alter table private.tries enable row level security;

-- Counts one more try; false once there were enough of them within the time.
create function private.may_try(p_key text, p_most int, p_within interval) returns boolean
language plpgsql set search_path = public, pg_temp as $$
begin
  -- Of two at once the second counts the first.
  perform pg_advisory_xact_lock(hashtextextended(p_key, 0));
  delete from private.tries where tried_at < now() - interval '1 day';
  if (select count(*) from private.tries where key = p_key and tried_at > now() - p_within) >= p_most then
    return false;
  end if;
  insert into private.tries (key) values (p_key);
  return true;
end
$$;

-- The address of whoever is invited, as it is kept; refuses what is none, and a person without a name.
create function private.invited_email(p_email text, p_full_name text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
declare
  v_email text := lower(private.typed(p_email));
begin
  if v_email is null or v_email !~ '^[^@\s]+@[^@\s]+\.[^@\s]+$' then
    raise exception 'A VALID EMAIL IS REQUIRED';
  elsif private.typed(p_full_name) is null then
    raise exception 'THE NAME IS REQUIRED';
  end if;
  return v_email;
end
$$;

-- What the mail to an invited person needs to know. Nobody has others flooded with mails.
create function private.invitation(p_id uuid, p_email text, p_inviter private.member) returns json
language plpgsql set search_path = public, pg_temp as $$
begin
  if not private.may_try('invitations by ' || p_inviter.id, 100, interval '1 hour') then
    raise exception 'YOU HAVE INVITED 100 PEOPLE WITHIN AN HOUR; GO ON LATER';
  elsif not private.may_try('invitations of ' || p_id, 10, interval '1 day') then
    raise exception 'THIS PERSON WAS SENT 10 INVITATIONS TODAY; INVITE THEM AGAIN TOMORROW';
  end if;
  return (
    select json_build_object('userId', p_id, 'email', p_email, 'organizationId', id, 'organizationName', name)
    from organizations where id = p_inviter.organization_id
  );
end
$$;

-- Adds an invited member, or renews the invitation of one who has not come yet.
create function invite_norva_site_safety_user(p_email text, p_full_name text, p_role_key text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'NOT AUTHORIZED');
  v_email text := private.invited_email(p_email, p_full_name);
  v_role uuid := (select id from roles where role_key = p_role_key);
  v_id uuid;
begin
  if v_role is null then
    raise exception 'INVALID ROLE FOR AN INVITED USER';
  elsif exists (select from contractor_users where email = v_email and auth_user_id is not null) then
    raise exception 'THIS EMAIL IS ALREADY USED FOR ANOTHER CONTRACTOR';
  elsif exists (
    select from users where email = v_email and organization_id <> me.organization_id and auth_user_id is not null
  ) then
    raise exception 'THIS EMAIL BELONGS TO A MEMBER OF AN ORGANISATION';
  end if;
  insert into users (organization_id, email, full_name, role_id)
  values (me.organization_id, v_email, private.typed(p_full_name), v_role)
  on conflict (email, organization_id) do update
    -- An earlier job function might not allow the new role. The inviter chooses one next.
    set full_name = excluded.full_name, role_id = excluded.role_id, job_function = null, contractor_id = null
    where users.status = 'invited'
  returning id into v_id;
  if v_id is null then
    raise exception 'A USER WITH THIS EMAIL ALREADY EXISTS IN THIS ORGANIZATION';
  end if;
  return private.invitation(v_id, v_email, me);
end
$$;

-- Gives someone of a contractor an account for the contractor's portal, or renews the invitation.
create function invite_norva_site_safety_contractor_user(p_contractor_id uuid, p_email text, p_full_name text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY INVITE A CONTRACTOR'
  );
  v_email text := private.invited_email(p_email, p_full_name);
  v_id uuid;
begin
  if not exists (select from contractors where id = p_contractor_id and organization_id = me.organization_id) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  elsif exists (select from users where email = v_email and auth_user_id is not null) then
    raise exception 'THIS EMAIL BELONGS TO A MEMBER OF AN ORGANISATION';
  elsif exists (
    select from contractor_users
    where email = v_email and contractor_id <> p_contractor_id and auth_user_id is not null
  ) then
    raise exception 'THIS EMAIL IS ALREADY USED FOR ANOTHER CONTRACTOR';
  end if;
  insert into contractor_users (contractor_id, email, full_name)
  values (p_contractor_id, v_email, private.typed(p_full_name))
  on conflict (email, contractor_id) do update set full_name = excluded.full_name, status = 'invited'
    where contractor_users.status <> 'active'
  returning id into v_id;
  if v_id is null then
    raise exception 'THIS CONTRACTOR USER IS ALREADY ACTIVE';
  end if;
  return private.invitation(v_id, v_email, me);
end
$$;

-- Staff of any organisation and of contractors, by their address.
create function private.people_with(p_email text) returns table (id uuid, status text, auth_user_id uuid)
language sql stable set search_path = public, pg_temp as $$
  select id, status, auth_user_id from users where email = p_email
  union all
  select id, status, auth_user_id from contractor_users where email = p_email
$$;

-- Makes the code that an invited person is sent. An earlier one stops working. All codes for one address are hashed
-- with the same salt, so that one look finds whose it is.
create function issue_norva_site_safety_invitation(p_person_id uuid) returns text
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_random bigint := ('x' || encode(extensions.gen_random_bytes(7), 'hex'))::bit(56)::bigint;
  v_code text := lpad((v_random % 100000000)::text, 8, '0');
begin
  insert into private.invitations (person_id, email, code_hash, expires_at)
  select id, email, extensions.crypt(v_code, private.invitation_salt(email)), now() + interval '7 days'
  from (select id, email from users union all select id, email from contractor_users) person
  where id = p_person_id
  on conflict (person_id) do update
    set code_hash = excluded.code_hash, expires_at = excluded.expires_at, redeemed = false;
  return v_code;
end
$$;

create function private.invitation_salt(p_email text) returns text
language sql set search_path = public, pg_temp as $$
  select coalesce(
    (select left(code_hash, 29) from private.invitations where email = p_email limit 1),
    extensions.gen_salt('bf', 8)
  )
$$;

-- Takes a code, once, and answers whose it is, with the account that their e-mail already has, if any. A wrong code
-- answers null: raising would undo the count of tries. Without an invitation it works as long, so that the time tells a
-- stranger nothing. Guesses are counted where they come from, so that they shut nobody else out; the many of a crowd of
-- machines are too few to find a code within its week.
create function redeem_norva_site_safety_invitation(p_email text, p_code text, p_network text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_email text := lower(private.typed(p_email));
  v_place text := 'codes from ' || coalesce(p_network, 'nowhere');
  v_hash text;
  v_person uuid;
begin
  if not private.may_try(v_place, 10, interval '1 hour')
    or not private.may_try('codes for ' || coalesce(v_email, 'nobody'), 300, interval '1 hour') then
    raise exception 'TOO MANY WRONG CODES; TRY AGAIN IN AN HOUR';
  end if;
  v_hash := extensions.crypt(p_code, private.invitation_salt(v_email));
  update private.invitations set redeemed = true
  where email = v_email and code_hash = v_hash and expires_at > now() and not redeemed
    and exists (
      select from private.people_with(v_email) where id = person_id and status = 'invited'
    )
    -- Whoever joined one organisation since cannot join another with the same account.
    and not exists (
      select from private.people_with(v_email) where id <> person_id and auth_user_id is not null
    )
  returning person_id into v_person;
  if v_person is null then
    return null;
  end if;
  delete from private.tries where key = v_place;
  return json_build_object(
    'personId', v_person, 'email', v_email, 'accountId', (select id from auth.users where email = v_email)
  );
end
$$;

-- Lets a code be used again whose account could not be made.
create function reopen_norva_site_safety_invitation(p_person_id uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  update private.invitations set redeemed = false where person_id = p_person_id
$$;

-- Joins an invited person to their account; from then on they are active.
create function activate_norva_site_safety_account(p_person_id uuid, p_account_id uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  update users set auth_user_id = p_account_id, status = 'active' where id = p_person_id and status = 'invited';
  update contractor_users set auth_user_id = p_account_id, status = 'active', activated_at = now()
  where id = p_person_id and status = 'invited';
  delete from private.invitations where person_id = p_person_id;
$$;

grant execute on function invite_norva_site_safety_user, invite_norva_site_safety_contractor_user to authenticated;
-- Serverless functions alone know codes.
grant execute on function
  issue_norva_site_safety_invitation, redeem_norva_site_safety_invitation,
  reopen_norva_site_safety_invitation, activate_norva_site_safety_account
to service_role;

-- Makes an organisation. Answers the code with which its owner joins it on the application's invitation page.
create function private.create_organization(
  p_name text, p_code text, p_owner_name text, p_owner_email text, p_country_code text default 'EG'
) returns text
language plpgsql set search_path = public, pg_temp as $$
declare
  v_email text := private.invited_email(p_owner_email, p_owner_name);
  v_organization uuid;
  v_owner uuid;
begin
  insert into organizations (name, organization_code) values (p_name, p_code) returning id into v_organization;
  insert into organization_settings (organization_id, country_code) values (v_organization, p_country_code);
  insert into users (organization_id, email, full_name, is_owner, role_id)
  select v_organization, v_email, p_owner_name, true, id from roles where role_key = 'admin'
  returning id into v_owner;
  return issue_norva_site_safety_invitation(v_owner);
end
$$;
