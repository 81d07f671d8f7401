-- The first review of what each column may tell about a person. This file runs last, so that it finds the tables of every
-- area.
insert into privacy_column_register (table_name, column_name, class)
select name, attname, case
  -- Health, national numbers, signatures, and who reported in confidence.
  when name in ('safety_medical_exams', 'user_signatures') and attname not in ('id', 'organization_id', 'created_at')
    or attname ~ '^(national_id|signature_path|acknowledgement_path|injured_persons|reporter_name|reporter_contact)$'
    then 'SENSITIVE'
  -- Who a person is, where they are reached, and which person did something.
  when attname ~ '(^|_)(name|email|phone|contact|address|person|people|attendee|worker_code|latitude|longitude|edits)(_|$)'
    and name !~ '(activities|asset_types|asset_families|templates|roles|references)$'
    or exists (
      select from pg_constraint where conrelid = id and contype = 'f' and attnum = any (conkey)
        and confrelid in ('users'::regclass, 'safety_workers'::regclass, 'contractor_users'::regclass)
    )
    then 'PERSONAL'
  -- Whatever people write freely may name somebody.
  when atttypid in ('text'::regtype, 'jsonb'::regtype)
    and attname ~ '(description|note|notes|comment|reason|text|payload|message|body|data|minutes|summary|details|content)$'
    then 'PERSONAL'
  else 'NONE'
end
from private.tables_of_this_system() join pg_attribute on attrelid = id and attnum > 0 and not attisdropped;
