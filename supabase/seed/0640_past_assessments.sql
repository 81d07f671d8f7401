-- Risk assessments of past jobs, brought in from files: what they knew is offered to the steps of new ones.
create function pg_temp.past(p_title text, p_file text, p_visibility text, p_days int, p_lines jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid := import_norva_site_safety_ra_library(p_title, null, p_file, p_visibility, (
    select jsonb_agg(jsonb_build_object(
      'stepText', line ->> 0, 'hazardText', line ->> 1, 'initialSeverity', line -> 2, 'initialLikelihood', line -> 3,
      'finalSeverity', line -> 2, 'finalLikelihood', line -> 4, 'controls', line -> 5
    )) from jsonb_array_elements(p_lines) line
  )) ->> 'sourceId';
begin
  update safety_ra_library_sources set created_at = now() - make_interval(days => p_days) where id = v_id;
  return v_id;
end
$$;

do $$
begin
  perform pg_temp.speak_as('employee@demo.example');
  perform pg_temp.past('إحلال طلمبات محطة الصرف رقم 1', 'تقييم مخاطر محطة 1.xlsx', 'ORGANIZATION', 40, '[
    ["النزول إلى البيارة وفك المضخة القديمة", "غازات سامة أو نقص الأكسجين في البيارة", 5, 4, 1, ["قياس الغازات قبل النزول وأثناءه", "مروحة تهوية تعمل طوال الوقت", "مراقب عند الفتحة لا يغادرها"]],
    ["النزول إلى البيارة وفك المضخة القديمة", "عودة المياه إلى البيارة أثناء العمل", 5, 3, 1, ["سدادة هوائية على ماسورة الدخول مع مراقبة ضغطها", "إيقاف محطة الرفع السابقة بالاتفاق مع المشغل"]],
    ["رفع المضخة بالونش وتركيب الجديدة", "سقوط المضخة من الخطاف", 5, 3, 1, ["لا أحد تحت الحمل", "فحص حبال الرفع قبل كل رفعة"]],
    ["رفع المضخة بالونش وتركيب الجديدة", "ملامسة ذراع الونش لخط الكهرباء الهوائي", 5, 2, 1, ["مرشد يراقب الذراع وحده", "فصل الخط بالاتفاق مع شركة الكهرباء"]],
    ["سحب المياه من البيارة", "انزلاق على الأرضية المبللة", 2, 4, 2, ["حذاء أمان بنعل مانع للانزلاق"]]
  ]');
  perform pg_temp.speak_as('admin@demo.example');
  perform pg_temp.past('Scaffold and hydrotest, tank farm 3', 'RA tank farm 3 rev 2.xlsx', 'ORGANIZATION', 75, '[
    ["Dismantling the tank scaffold", "Fall of a scaffolder from an open lift", 5, 4, 1, ["Harness clipped on above shoulder height", "Guard rails come off last"]],
    ["Dismantling the tank scaffold", "Tubes dropped on people below", 4, 4, 1, ["Gin wheel for every tube, nothing is thrown", "A banksman keeps the drop zone clear"]],
    ["Hydrotest: raise the pressure and hold it", "A blind flange or hose bursts under pressure", 5, 3, 1, ["Nobody within 15 m while the pressure rises", "Relief valve set to 110% of the test pressure"]],
    ["Drain the line after the test", "Water jet from the drain valve", 3, 3, 1, ["Open the vent first, then the drain, slowly"]]
  ]');
  perform pg_temp.speak_as(null);
end
$$;
