-- Changes of a company in the middle of its month: one waits for its approver, one for its review, a temporary one should be
-- gone by now, and one was done at night before anybody could approve it. `pg_temp.act_as` comes from the permits' file.
create function pg_temp.change(p_email text, p_project text, p_days_ago int, p_fields jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid;
begin
  perform pg_temp.act_as(p_email);
  v_id := save_norva_site_safety_moc(null, p_fields || jsonb_build_object(
    'projectId', (select id from safety_projects where code = p_project),
    'startDate', current_date + (p_fields ->> 'starts')::int, 'endDate', current_date + (p_fields ->> 'ends')::int
  )) ->> 'mocId';
  update safety_moc set created_at = now() - p_days_ago * interval '1 day' where id = v_id;
  update safety_record_events set created_at = now() - p_days_ago * interval '1 day' where record_id = v_id;
  return v_id;
end
$$;

create function pg_temp.step(p_change uuid, p_email text, p_action text, p_note text, p_ago interval, p_approver text default null)
returns void language plpgsql as $$
begin
  perform pg_temp.act_as(p_email);
  perform transition_norva_site_safety_moc(
    p_change, p_action, p_note, (select id from users where email = p_approver || '@demo.example'), null
  );
  update safety_moc set decided_at = now() - p_ago where id = p_change and decided_at = now();
  update safety_record_events set created_at = now() - p_ago where record_id = p_change and created_at = now();
end
$$;

create function pg_temp.review(p_change uuid, p_email text, p_items text[]) returns void language plpgsql as $$
begin
  perform pg_temp.act_as(p_email);
  perform answer_norva_site_safety_moc_review(p_change, item, 'YES', null) from unnest(p_items) item;
end
$$;

do $$
declare
  v_id uuid;
  v_all text[] := '{SPEC, PROCEDURES, HAZARD_ANALYSIS, TRAINING, DOCUMENTS, COMMUNICATED}';
begin
  -- It touches the work that goes on beside the conveyor.
  v_id := pg_temp.change('employee', 'NG-017', 2, '{
    "title": "شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي", "category": "PROCEDURE", "area": "خزان المياه T-12",
    "description": "تقف سيارة التفريغ خارج الحاجز، ويمتد خرطوم 4 بوصة من فتحة الدخول. يبقى عامل واحد في الداخل لتوجيه الفوهة.",
    "reason": "الجرف اليدوي يُبقي أربعة عمال في مكان محصور يومين", "technicalBasis": "كتيب السيارة VT-9: شفط حتى 8 أمتار، ومفتاح إيقاف في يد العامل",
    "hazards": "شفط اليد أو الملابس: مقبض يفصل عند تركه. عادم السيارة عند الفتحة: توقف تحت الريح ويستمر قياس الغاز.",
    "riskBefore": "HIGH", "riskAfter": "MEDIUM", "impact": {"PEOPLE": true, "PROCEDURES": true, "TRAINING": true, "PERMITS": true},
    "proceduresToUpdate": "بيان طريقة العمل لتنظيف الخزانات", "trainingRequired": "شرح مقبض الإيقاف لطاقم الخزان قبل الدخول",
    "starts": 1
  }');
  perform pg_temp.step(v_id, 'employee', 'SUBMIT', null, interval '26 hours', 'admin');

  v_id := pg_temp.change('supervisor', 'NG-014', 9, '{
    "title": "Second gate for trucks on the north side", "category": "WORKPLACE", "area": "North fence",
    "description": "Concrete trucks come in by a gate of their own. People keep the old one.",
    "reason": "Two near misses between trucks and people at the gate in one week",
    "technicalBasis": "Traffic plan TP-3, turning circle of 11 m checked with the largest truck",
    "hazards": "Trucks cross the cycle path outside: flagman from 06:00 to 16:00, mirror and signs",
    "riskBefore": "HIGH", "riskAfter": "LOW", "impact": {"PEOPLE": true, "DOCUMENTS": true, "EMERGENCY": true, "CONTRACTORS": true},
    "proceduresToUpdate": "Traffic plan; evacuation plan: the fire brigade may use both gates",
    "trainingRequired": "Flagmen; a toolbox talk for all drivers", "starts": 2
  }');
  perform pg_temp.step(v_id, 'supervisor', 'SUBMIT', null, interval '8 days', 'owner');
  perform pg_temp.step(v_id, 'owner', 'APPROVE', 'Good. Put the flagman''s hut where he sees both ways.', interval '7 days');
  perform pg_temp.review(v_id, 'supervisor', v_all[1:4]);
  perform create_norva_site_safety_corrective_action('MOC', v_id, title, null, md5(person)::uuid, current_date + days)
  from (values
    ('Draw both gates into the evacuation plan', 'employee@demo.example', 3),
    ('Order the mirror and the signs', 'supervisor@demo.example', -1)
  ) action (title, person, days);

  v_id := pg_temp.change('employee', 'NG-014', 40, '{
    "title": "Generator in place of the grid for the workshop", "changeType": "TEMPORARY", "category": "EQUIPMENT", "area": "Workshop",
    "description": "A rented 150 kVA generator feeds the workshop until the transformer is repaired.",
    "reason": "The transformer failed its oil test", "technicalBasis": "Load list E-11: 118 kVA at most; earth rod 6 ohm",
    "hazards": "Back-feed into the grid: interlocked changeover switch. Exhaust: 8 m from the doors. Diesel: bunded tank.",
    "riskBefore": "MEDIUM", "riskAfter": "LOW", "impact": {"EQUIPMENT": true, "EMERGENCY": true}, "starts": -38, "ends": -4
  }');
  perform pg_temp.step(v_id, 'employee', 'SUBMIT', null, interval '40 days', 'admin');
  perform pg_temp.step(v_id, 'admin', 'APPROVE', null, interval '39 days');
  perform pg_temp.review(v_id, 'employee', v_all);
  perform pg_temp.act_as('admin');
  perform decide_norva_site_safety_moc_impact(id, 'NO_IMPACT', 'Feeds the same sockets')
  from safety_moc_impacts where moc_id = v_id;
  perform pg_temp.step(v_id, 'employee', 'IMPLEMENT', null, interval '38 days');

  -- Nobody could wait for a signature while the water rose.
  v_id := pg_temp.change('supervisor', 'NG-017', 1, '{
    "title": "مضخة إضافية لحفرة محطة الرفع", "changeType": "EMERGENCY", "category": "EQUIPMENT", "area": "محطة الرفع",
    "description": "رُكّبت مضخة غاطسة 7.5 كيلووات ليلًا بعد تسرب المياه إلى الحفرة", "reason": "منسوب المياه ارتفع 40 سم في ساعة وهدد جوانب الحفرة",
    "technicalBasis": "قاطع تسريب أرضي 30 مللي أمبير، وكابل مرفوع على حوامل", "hazards": "كهرباء في مكان مبلل: لا يدخل أحد الحفرة والمضخة تعمل",
    "riskBefore": "HIGH", "riskAfter": "MEDIUM", "impact": {"EQUIPMENT": true, "PEOPLE": true}, "starts": -1
  }');
  perform pg_temp.step(v_id, 'supervisor', 'SUBMIT', null, interval '11 hours', 'admin');
  perform pg_temp.review(v_id, 'supervisor', v_all);
  perform pg_temp.act_as('owner');
  perform decide_norva_site_safety_moc_impact(id, 'WARNING', 'المضخة في الحفرة: لا نزول قبل فصلها') from safety_moc_impacts where moc_id = v_id;
  perform pg_temp.step(v_id, 'supervisor', 'IMPLEMENT', null, interval '10 hours');

  perform pg_temp.change('employee', null, 0, '{
    "title": "قفازات مقاومة للقطع بدل الجلد في ورشة الحديد", "category": "MATERIALS", "reason": "ثلاث إصابات سطحية في الأصابع هذا الشهر"
  }');
  perform set_config('request.jwt.claims', '', false);
end
$$;
