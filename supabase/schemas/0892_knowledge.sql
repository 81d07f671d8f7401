-- What an organisation has approved on the subject of a question: hazards with their controls, laws and standards, its own
-- rules, and past risk assessments. No AI is asked.

-- By which words people speak of an activity, as the beginnings of folded words; "#" ends a word.
create table private.activity_words (
  activity_key text primary key references safety_activities,
  words text not null
);
alter table private.activity_words enable row level security;
insert into private.activity_words (activity_key, words) values
  ('EXCAVATION', 'excavat|trench|dig#|digging|shoring|حفر|حفري|خندق|خنادق|ردم|سند جوانب'),
  ('MANUAL_HANDLING', 'manual handling|carry(?! out)|by hand|back injur|مناول|حمل يدوي|رفع يدوي|شيل|اشيل|نشيل|شيكار|شكاير|عتال'),
  ('LIFTING', 'lifting|lift plan|crane|rigging|sling|hoist|shackle|ونش|اوناش|رافع|روافع|رفع|نرفع|ارفع|واير|ويرات|سلبه|حبال الرفع|صبان|شاكل|تربيط'),
  ('WORKING_AT_HEIGHT', 'height|fall protection|fall arrest|harness|lanyard|roof|edge protection|ارتفاع|مرتفع|سقوط|حزام|احزم|اسطح|سطح|حواف'),
  ('HOT_WORK', 'hot work|weld|cutting torch|grind|fire watch|ساخن|لحام|لحم|قطع بالغاز|تجليخ|صاروخ|مراقب الحريق|مراقبه الحريق'),
  ('ISOLATION', 'isolat|lockout|lock out|loto|tagout|عزل الطاق|عزل مصادر|عزل كهرب|لوتو|اقفال'),
  ('CHEMICALS', 'chemical|acid|solvent|sds|coshh|corrosive|كيمياي|كيماوي|احماض|حمض|مذيب|صحيفه بيانات'),
  ('CONFINED_SPACES', 'confined|oxygen (level|content)|minimum oxygen|o2#|gas (test|reading)|اكسجين|قياس غاز|قراءه غاز|tank entry|(enter|in|into|inside) (the |a )?(tank|vessel|pit|sewer|silo)#|manhole|vessel entry|محصور|محصوره|مغلقه|ضيق|خزان|بياره|بيارات|مناهل|غرفه تفتيش|بالوع'),
  ('SCAFFOLDING', 'scaffold|سقال|سقالات'),
  ('ELECTRICAL', 'electric|electrocut|shock|cable|panel|socket|gfci|كهرب|كابل|كوابل|لوحه كهرب|لوحات|صعق'),
  ('CONCRETE_MASONRY', 'concrete|formwork|masonry|brick|pouring|خرسان|شده|شدات|صب#|صبه|طوب|مباني|نجاره مسلح'),
  ('STEEL_ERECTION', 'steel erection|steel structure|beam|تركيب حديد|منشات معدني|هيكل معدني|كمرات|كمره|جمالون'),
  ('DEMOLITION', 'demoli|asbestos|هدم|تكسير|ازاله مب|اسبست'),
  ('LADDERS_STAIRWAYS', 'ladder|stair|سلم#|سلالم|درج#'),
  ('VEHICLES', 'vehicle|truck|forklift|excavator|loader|reversing|heavy equipment|مركب|سيار|لودر|كلارك|شوكه|رافعه شوكي|حفار|بلدوزر|معدات ثقيل|قلاب|دهس'),
  ('POWER_LINES_UTILITIES', 'power line|overhead line|high.?voltage|underground|utilit|buried|خط كهرب|خطوط كهرب|سلك كهرب|سلك ضغط|ضغط عالي|جهد عالي|مدفون|مرافق'),
  ('GAS_CYLINDERS', 'cylinder|acetylene|oxygen bottle|اسطوان|انبوب|انابيب الغاز|استيلين|اسيتيلين'),
  ('HAND_POWER_TOOLS', 'hand tool|power tool|(power|hand|hammer|electric) drill|drilling|(a|the|hand|table|circular|chain) ?saw#|saws#|sawing|grinder|nail gun|عدد يدوي|عده|شنيور|منشار|صاروخ|مثقاب'),
  ('NOISE', 'noise|loud|hearing|decibel|ضوضاء|ضجيج|سمع#|سداد'),
  ('FLAMMABLE_LIQUIDS', 'flammable|fuel|petrol|diesel|gasoline|قابل للاشتعال|قابله للاشتعال|وقود|بنزين|سولار'),
  ('SILICA_DUST', 'silica|dust|سيليكا|غبار|اتربه|تراب');

-- Whether folded words stand in a folded text. Each may have its article, and the first what Arabic writes together with it.
create function private.speaks_of(p_text text, p_words text) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select p_text ~ ('(^|[^[:alpha:]ء-ي])([وفبكل]?(ال)?|لل)('
    || replace(replace(p_words, ' ', ' (ال)?'), '#', '($|[^[:alpha:]ء-ي])') || ')')
$$;

-- How many words of a question stand in a text.
create function private.words_in(p_words text[], p_text text) returns bigint
language sql immutable set search_path = public, pg_temp as $$
  select count(*) from unnest(p_words) word where private.fold(p_text) like word
$$;

-- What is known on a subject, at most `p_limit` of each kind, the closest to the question first.
create function retrieve_norva_site_safety_knowledge(p_query text, p_limit int default 8) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_country text := (select country_code from organization_settings where organization_id = me.organization_id);
  v_limit int := least(greatest(p_limit, 1), 50);
  v_query text := private.fold(left(p_query, 1000));
  -- Without the words that every question has, and every law.
  v_words text[] := (
    select coalesce(array_agg(word), '{}') from unnest(private.search_patterns(left(p_query, 1000))) word
    where length(word) > 4 and trim(word, '%') <> all (regexp_split_to_array(private.fold(
      'the for and are how can you what which does about with from when must need have should require requirement law work '
      'safety hazard risk control standard regulation على إلى من عن مع هل أين كيف ماذا هذا هذه بعد عند لازم اشتراط متطلب قانون '
      'قوان مخاطر خطر ضوابط سلام عمل أعمال معايير'
    ), ' '))
  );
  v_activities text[] := (
    select coalesce(array_agg(activity_key), '{}') from private.activity_words where private.speaks_of(v_query, words)
  );
  v_factors text[] := (
    select coalesce(array_agg(key), '{}') from safety_context_factors
    where private.speaks_of(v_query, (
      -- A short word is meant whole: "حر" is heat, "حريق" a fire.
      select string_agg(private.fold(word) || case when length(word) < 4 or word = any (whole_words) then '($|[^[:alpha:]ء-ي])' else '' end, '|')
      from unnest(keywords_en || keywords_ar || whole_words) word
    ))
  );
  -- What a question asks of its subject.
  v_asked text[] := (
    select coalesce(array_agg(word), '{}') from unnest(v_words) word
    where not exists (
      select from private.activity_words where activity_key = any (v_activities) and private.speaks_of(trim(word, '%'), words)
    )
  );
  v_requirements jsonb;
begin
  select coalesce(jsonb_agg(to_jsonb(known)), '[]') into v_requirements from (
    select
      id, concat_ws(': ', title, applicability) as title, concat_ws(': ', title_ar, applicability_ar) as "titleAr",
      issuing_organization as issuer, issuing_organization_ar as "issuerAr", reference_type as type,
      -- A company's own documents are no international standards.
      coalesce(country_code, (select settings.country_code from organization_settings settings where settings.organization_id = safety_requirements.organization_id)) as country,
      title as name, source_file_url as url
    from safety_requirements, lateral private.words_in(v_words, concat_ws(' ', title, title_ar, applicability, applicability_ar)) said
    where status = 'APPROVED_ACTIVE' and coalesce(organization_id, me.organization_id) = me.organization_id
      and private.counts_in(safety_requirements, v_country)
      and (activity_key = any (v_activities) or activity_key is null and said >= least(2, cardinality(v_words)) and said > 0)
    order by said desc, authority_precedence, organization_id nulls last, created_at desc
    limit v_limit
  ) known;
  return json_build_object(
    'activities', (
      select coalesce(json_agg(json_build_object('name', name, 'nameAr', name_ar) order by name), '[]')
      from safety_activities where activity_key = any (v_activities)
    ),
    'hazards', (
      select coalesce(json_agg(known), '[]') from (
        select
          title, title_ar as "titleAr", worst_severity as severity, code, name as "activityName", name_ar as "activityNameAr", (
            select coalesce(json_agg(json_build_object('title', control.title, 'titleAr', control.title_ar) order by position), '[]')
            from safety_controls control where hazard_id = hazard.id
          ) as controls
        from safety_hazards hazard join safety_activities using (activity_key)
        where activity_key = any (v_activities) and is_current
          and coalesce(organization_id, me.organization_id) = me.organization_id
        order by private.words_in(v_asked, concat_ws(' ', title, title_ar, description, description_ar)) desc, position, code
        limit v_limit
      ) known
    ),
    'factorHazards', (
      select coalesce(json_agg(known), '[]') from (
        select
          title, title_ar as "titleAr", code, name_en as "factorName", name_ar as "factorNameAr", source_title as source, controls
        from safety_factor_hazards hazard join safety_context_factors factor on factor.key = factor_key
        where factor_key = any (v_factors)
        order by private.words_in(v_words, concat_ws(' ', title, title_ar, description, description_ar)) desc, position
        limit v_limit
      ) known
    ),
    'requirements', (select coalesce(jsonb_agg(one - 'name'), '[]') from jsonb_array_elements(v_requirements) one),
    'policies', (
      select coalesce(json_agg(known), '[]') from (
        select
          clause_ref as clause, parameter_key as "parameterKey", rule.value,
          nullif(concat_ws(', ', project.name, site.name), '') as place,
          case kind when 'CLAUSE' then requirement_text else concat_ws('. ', parameter_key || ' = ' || trim_scale(rule.value), quote) end as text
        from safety_policy_rules rule join safety_requirements document on document.id = reference_id
        left join private.governed_parameters parameter on parameter.key = parameter_key
        left join safety_projects project on project.id = rule.project_id
        left join safety_sites site on site.id = rule.site_id
        where rule.organization_id = me.organization_id and rule.status = 'APPROVED_ACTIVE' and document.status = 'APPROVED_ACTIVE'
          and coalesce(rule.activity_key, parameter.activity_key) = any (v_activities)
          -- Of several rules for one limit only the one in force is told.
          and (
            kind = 'CLAUSE'
            or rule.id = (private.limit_in_force(me.organization_id, parameter_key, rule.project_id, rule.site_id)).rule_id
          )
        order by rule.created_at, rule.id
        limit v_limit
      ) known
    ),
    'library', (
      select coalesce(json_agg(json_build_object('hazard', entry ->> 'hazardText', 'controls', controls)), '[]') from (
        select entry, (select string_agg(control, '; ') from json_array_elements_text(entry -> 'controls') control) as controls
        from json_array_elements(
          case when me.role = 'work_supervisor' then '[]' else list_norva_site_safety_ra_library_entries(null) end
        ) with ordinality known (entry, place),
          private.words_in(v_words, concat_ws(' ', entry ->> 'stepText', entry ->> 'hazardText')) said
        where said >= least(2, cardinality(v_words)) and said > 0
          -- Nobody approves an uploaded file.
          and not exists (select from safety_ra_library_sources where id = (entry ->> 'sourceId')::uuid)
        order by said desc, place
        limit v_limit
      ) known
    ),
    'officialSources', (
      select coalesce(jsonb_agg(jsonb_build_object('name', one ->> 'name', 'url', one ->> 'url')), '[]')
      from jsonb_array_elements(v_requirements) one where one ->> 'url' ~ '^https?://'
    )
  );
end
$$;
grant execute on function retrieve_norva_site_safety_knowledge to authenticated;
