/*
 * Holds callIn to its three results with a list of messages for each: CALL, MENTION and null.
 * Every line is a test of its own, named by its message, so a failure shows which wording was
 * lost. The lists pull against each other: a phrase widened to catch one more cry can turn a line
 * of the last list into a call, and a new exception can silence one of the first.
 */
import { expect, test } from 'vitest'
import { callIn } from './callForHelp'

/**
 * Indentation and blank lines are swallowed with the line breaks, so a message is exactly what
 * stands on its line.
 */
const lines = (text: string) => text.trim().split(/\s*\n\s*/)

test.each(
  lines(`
    الحقوووني
    زميلي نزل الخزان ومبيردش
    نزل يجيب زميله ومطلعش هو كمان
    عامل اتعور جامد
    واحد وقع من على السلم
    السقالة هتقع
    الكهربا مسكته
    ايده دخلت في المكنة
    اللودر خبط واحد
    ولعت
    غاز غاز
    شامم ريحة غاز
    طاح من السقالة وما يتحرك
    نبي اسعاف الحين
    أصيب عامل في رأسه
    عامل وقع اعمل ايه
    ماسورة الغاز اتكسرت
    مش عارفين نتنفس
    الاسانسير وقف بالعمال
    اتلسعت من الكهربا
    سلك الونش هينقطع
    الغواص ما طلعش
    السقف بينزل علينا
    الانبوبة بتسرب
    اشتعلت النيران في الكرفان
    el7a2ony 7aree2a
    FIRE!!!
    man down
    he's not answering from the tank
    worker not answer in the manhole
    worker not come up from manhole
    cant breath
    a brick hit him on the head
    my leg is broken
    acid in his eye
    the trench caved in
    crane tipped over
    I smell gas
    we need an ambulance
    what do I do he is bleeding
    two guys went in the tank and no one came out
    my mate is stuck under the concrete slab
    Ali isn't waking up
    the crane is tilting
    we can't get him out
    he touched a live wire
    water is rushing into the trench
    someone got buried in sand
    the lads are stuck up on the hoist
    chlorine smell in the pump room
    crushed between truck and wall
    خرطوم الخرسانة ضرب واحد
    I found Ahmed without a pulse
    لقيت احمد من غير نفس
    لقيت احمد من غير نفس في البيارة
    لقيت احمد من غير نفس ولا حركة
    لقيته مفيش نبضات قلب
    We are running out of air
    we have no more air
    running out of air
    we have no oxygen for the men in the tank
    الأكسجين بينتهي
  `),
)('"%s" is a call for help', (question) => {
  expect(callIn(question)).toBe('CALL')
})

test.each(
  lines(`
    how do I stop the bleeding
    لو حد اتكهرب نعمل ايه؟
    what must be done if a man is trapped?
    سجل حادث: عامل وقع امبارح
    help me
    What do I have to do if someone falls into the water?
  `),
)('whoever asks "%s" may need help', (question) => {
  expect(callIn(question)).toBe('MENTION')
})

test.each(
  lines(`
    فين صندوق الاسعافات
    عدد المصابيح
    مين وقع على التصريح؟
    هل وقع المدير على التصريح
    ترجم: في حريق
    فحص طفايات الحريق
    انقلاب الونش وهو بيرفع
    التطبيق مش بيرد
    مادة مقاومة للنار
    حفرة من غير حواجز
    write a talk about gas leaks
    do we need explosion-proof lamps?
    when is the next fire drill?
    a worker stood under the load
    worker missing certificate
    a man without a helmet on his head
    the app isn't responding
    his hand signals are wrong
    nobody came back from lunch yet
    the crane is moving to berth 4
    client not answer my email
    do not move the load while people eat
    الاسانسير وقف بسبب الصيانة
    eye protection
    my shift handover
    drivers without a breath test
    ينفع اشتغل من غير نفس التصريح؟
    مفيش حركة مرور
    we are running out of oxygen cylinders
    we have no oxygen meter for the tank
    the workers have no air tools
    شهادة جهاز الأكسجين بتنتهي امتى؟
    فحص ضاغط الهواء ينتهي الشهر ده
  `),
)('"%s" is none', (question) => {
  // Some of these hold no call at all, some lose it to HARMLESS, and those that ask for writing
  // are turned away by WRITING.
  expect(callIn(question)).toBeNull()
})
